import QtQuick
import Orvanta

Item {
    implicitWidth: button.width
    implicitHeight: 76

    ButtonArea {
        id: button
        objectName: "_btnPlayerName"
        readonly property real corner: height / 2
        width: Math.max(280, name.implicitWidth + 72)
        height: parent.height
        Rectangle { anchors.fill: parent; radius: height / 2; color: Look.panel; opacity: button.pressed ? 0.8 : 0.92 }
        Label {
            id: name
            objectName: "_txtPlayerName"
            anchors.centerIn: parent
            font { pixelSize: 38; weight: Look.heavy }
        }
    }
    ButtonArea {
        objectName: "_btnOpenAccountLevelReward"
        readonly property real corner: height / 2
        anchors { horizontalCenter: button.right; verticalCenter: button.top; horizontalCenterOffset: -16; verticalCenterOffset: 8 }
        width: 44
        height: 44
        NewMark {}
    }
}
