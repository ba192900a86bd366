import QtQuick
import Orvanta

ScreenFrame {
    animated: false
    Rectangle { anchors.fill: parent; color: Look.field }
    Grid {
        objectName: "_slots"
        anchors.centerIn: parent
        columns: 18
        spacing: 12
    }
}
