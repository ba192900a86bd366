import QtQuick
import Orvanta

// A round button with an icon.
ButtonArea {
    id: button
    property url icon
    property color color: Look.secondary
    readonly property real corner: height / 2

    implicitWidth: Look.touch
    implicitHeight: Look.touch
    opacity: interactable ? 1 : 0.4

    Block {
        anchors.fill: parent
        radius: height / 2
        color: button.hovered ? Qt.lighter(button.color, 1.08) : button.color
        pressed: button.pressed

        Picture {
            anchors.centerIn: parent
            width: parent.width - parent.height / 2
            height: parent.height / 2
            source: button.icon
        }
    }
}
