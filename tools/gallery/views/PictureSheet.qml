import QtQuick
import Orvanta

ScreenFrame {
    animated: false
    Rectangle { anchors.fill: parent; color: Look.field }
    Grid {
        objectName: "_slots"
        anchors.centerIn: parent
        columns: 13
        spacing: 12
    }
}
