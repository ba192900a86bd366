import QtQuick
import Orvanta

// A button with a word on it.
ButtonArea {
    id: button
    property string text
    property color color: Look.secondary

    implicitWidth: Math.max(240, label.implicitWidth + 2 * Look.margin)
    implicitHeight: Look.touch
    opacity: interactable ? 1 : 0.4
    scale: pressed ? 0.95 : 1
    Behavior on scale { NumberAnimation { duration: Look.instant } }

    Rectangle {
        anchors.fill: parent
        radius: Look.radius
        color: button.hovered ? Qt.lighter(button.color, 1.1) : button.color
    }
    Label {
        id: label
        anchors.centerIn: parent
        text: button.text
        color: Look.textOnColor
        font.bold: true
    }
}
