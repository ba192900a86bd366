import QtQuick
import Orvanta

ScreenFrame {
    animated: false
    Rectangle { anchors.fill: parent; color: Look.panel }
    Grid {
        objectName: "_slots"
        anchors.centerIn: parent
        columns: 6
        spacing: 10
    }
}
