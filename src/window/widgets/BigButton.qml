import QtQuick
import Orvanta

// A large button for a screen's main action.
ButtonArea {
    id: button
    property string text
    property color color: Look.primary

    implicitWidth: Math.max(460, label.implicitWidth + 3 * Look.margin)
    implicitHeight: 160
    opacity: interactable ? 1 : 0.4
    preferred: true

    Block {
        anchors.fill: parent
        color: button.hovered ? Qt.lighter(button.color, 1.08) : button.color
        pressed: button.pressed
        depth: 16
        radius: 40
        Label {
            id: label
            anchors.centerIn: parent
            text: button.text
            color: Look.textOnColor
            font { pixelSize: 76; weight: Look.heavy }
        }
    }
}
