import QtQuick
import Orvanta

// Skips a map, and shows how many more the player can skip.
ButtonArea {
    id: skip
    property alias countName: count.objectName
    implicitWidth: 340
    implicitHeight: Look.touch
    opacity: interactable ? 1 : 0.4
    Block {
        anchors.fill: parent
        color: skip.hovered ? Qt.lighter(Look.secondary, 1.08) : Look.secondary
        pressed: skip.pressed
        Row {
            anchors.centerIn: parent
            spacing: 18
            Label { text: Words.endless_skip; height: 60; color: Look.textOnColor; font.weight: Look.heavy }
            Rectangle {
                width: 60
                height: 60
                radius: 30
                color: Look.panel
                Label { id: count; anchors.centerIn: parent; font.weight: Look.heavy }
            }
        }
    }
}
