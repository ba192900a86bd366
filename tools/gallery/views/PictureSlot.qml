import QtQuick
import Orvanta

Column {
    width: 92
    Picture { objectName: "_picture"; width: 80; height: 80; anchors.horizontalCenter: parent.horizontalCenter }
    Item {  // of long names one sees the beginning
        width: parent.width
        height: 14
        clip: true
        Label { objectName: "_name"; font { pixelSize: 12; weight: Look.heavy } }
    }
}
