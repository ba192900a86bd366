import QtQuick
import Orvanta

Column {
    id: slot
    property alias group: card.group

    width: 300
    spacing: Look.gap  // leaves room for the focus frame around the card

    ToggleArea {
        id: card
        objectName: "_toggleRunner"
        preferred: true
        width: parent.width
        height: 330
        Block {
            anchors.fill: parent
            color: card.on ? Look.primary : Look.field
            pressed: card.pressed
            Picture {
                objectName: "_imgRunnerIcon"
                anchors.horizontalCenter: parent.horizontalCenter
                y: 14
                width: 240
                height: 240
            }
            Label {
                id: name
                objectName: "_txtRunnerName"
                anchors { left: parent.left; bottom: parent.bottom; leftMargin: Look.gap; bottomMargin: 16 }
                color: card.on ? Look.textOnColor : Look.text
                font.weight: Look.heavy
            }
            Label {
                objectName: "_txtRunnerLevel"
                anchors { right: parent.right; baseline: name.baseline; rightMargin: Look.gap }
                color: card.on ? Look.textOnColor : Look.textFaint
                font.pixelSize: Look.small
            }
        }
    }
    RoundButton {
        objectName: "_btnReset"
        anchors.horizontalCenter: parent.horizontalCenter
        width: 80
        height: 80
        icon: Qt.resolvedUrl("reset.svg")
    }
}
