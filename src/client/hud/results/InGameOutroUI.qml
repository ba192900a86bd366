import QtQuick
import Orvanta

ScreenFrame {
    id: screen

    BigLabel {
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 2 * Look.margin }
        text: Words.race_winner
        size: 150
        color: Look.gold
        scale: screen.shown ? 1 : 2
        Behavior on scale { NumberAnimation { duration: 2 * Look.screen; easing.type: Easing.OutBack } }
    }
    Panel {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 2 * Look.margin }
        width: names.width + 4 * Look.margin
        height: names.height + 2 * Look.gap
        radius: height / 2
        Column {
            id: names
            anchors.centerIn: parent
            Label { objectName: "_textUserName"; anchors.horizontalCenter: parent.horizontalCenter; font { pixelSize: Look.title; weight: Look.heavy } }
            Label { objectName: "_textCharacterName"; anchors.horizontalCenter: parent.horizontalCenter; color: Look.textFaint }
        }
    }
}
