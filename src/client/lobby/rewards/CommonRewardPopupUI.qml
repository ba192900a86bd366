import QtQuick
import Orvanta

RewardStage {
    title: Words.reward_title
    canvas.objectName: "_btnCanvas"

    ContentSlotUI {
        objectName: "_rewardSlotUI"
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 130 }
        width: 280
        height: 280
        DeckItemInfoUI { objectName: "_deckInfoUI"; anchors.centerIn: parent; scale: parent.height / 224 }
    }
    Column {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 50 }
        BigLabel { objectName: "_txtItemName"; anchors.horizontalCenter: parent.horizontalCenter; size: 64 }
        Label {
            objectName: "_txtItemType"
            anchors.horizontalCenter: parent.horizontalCenter
            color: Look.textOnColor
            font.weight: Look.heavy
        }
        Label {
            objectName: "_txtCount"
            anchors.horizontalCenter: parent.horizontalCenter
            color: Look.textOnColor
            font { pixelSize: Look.small; weight: Look.heavy }
        }
    }
}
