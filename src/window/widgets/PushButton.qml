import QtQuick
import Orvanta

// A button with a text.
ButtonArea {
    id: button
    property string text
    property color color: Look.secondary

    implicitWidth: Math.max(240, label.implicitWidth + 2 * Look.margin)
    implicitHeight: Look.touch
    opacity: interactable ? 1 : 0.4

    Block {
        anchors.fill: parent
        color: button.hovered ? Qt.lighter(button.color, 1.08) : button.color
        pressed: button.pressed

        Label {
            id: label
            anchors.centerIn: parent
            text: button.text
            color: Look.textOnColor
            font.weight: Look.heavy
        }
    }
}
