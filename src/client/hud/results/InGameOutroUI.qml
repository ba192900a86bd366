import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    property bool alone: false  // then the title is "clear" instead of "winner"

    Panel {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Look.margin }
        width: names.width + 5 * Look.margin
        height: names.height + 2 * Look.gap
        radius: height / 2
        Column {
            id: names
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Look.gap }
            Label {
                objectName: "_textUserName"
                anchors.horizontalCenter: parent.horizontalCenter
                width: Math.min(implicitWidth, 1000)
                elide: Text.ElideRight
                font { pixelSize: Look.title; weight: Look.heavy }
            }
            Label { objectName: "_textCharacterName"; anchors.horizontalCenter: parent.horizontalCenter; color: Look.textFaint }
        }
        BigLabel {
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.top }
            text: screen.alone ? Words.stage_clear : Words.race_winner
            color: Look.gold
            scale: screen.shown ? 1 : 2
            Behavior on scale { NumberAnimation { duration: 2 * Look.screen; easing.type: Easing.OutBack } }
        }
    }
}
