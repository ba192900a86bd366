import QtQuick
import Orvanta

Item {
    id: slot
    property alias group: card.group

    width: 300
    height: 420

    ToggleArea {
        id: card
        objectName: "_toggleRunner"
        preferred: true
        width: parent.width
        height: 400
        Block {
            anchors.fill: parent
            color: card.on ? Look.primary : Look.field
            pressed: card.pressed
            Picture {
                objectName: "_imgRunnerIcon"
                anchors.horizontalCenter: parent.horizontalCenter
                y: Look.gap
                width: 240
                height: 240
            }
            Column {
                anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Look.gap }
                Label {
                    objectName: "_txtRunnerName"
                    anchors.horizontalCenter: parent.horizontalCenter
                    color: card.on ? Look.textOnColor : Look.text
                    font.weight: Look.heavy
                }
                Label {
                    objectName: "_txtRunnerLevel"
                    anchors.horizontalCenter: parent.horizontalCenter
                    color: card.on ? Look.textOnColor : Look.textFaint
                    font.pixelSize: Look.small
                }
            }
        }
    }
    RoundButton {
        objectName: "_btnReset"
        anchors { right: parent.right; top: parent.top; margins: -Look.gap }
        width: 80
        height: 80
        icon: Qt.resolvedUrl("reset.svg")
    }
}
