import QtQuick
import Orvanta

Column {
    width: 92
    Picture { objectName: "_picture"; width: 80; height: 80; anchors.horizontalCenter: parent.horizontalCenter }
    Item {  // cuts off the end of long names
        width: parent.width
        height: 14
        clip: true
        Label { objectName: "_name"; font { pixelSize: 12; weight: Look.heavy } }
    }
}
