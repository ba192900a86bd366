import QtQuick
import Orvanta

Item {
    id: puzzle
    property bool known: false  // whether there is a puzzle to show; set by the C++ class
    width: 520
    height: 170
    opacity: known ? 1 : 0
    Behavior on opacity { NumberAnimation { duration: Look.screen } }

    ButtonArea {
        id: button
        objectName: "_dailyPuzzleBtn"
        anchors.fill: parent
        scale: hovered && !pressed ? 1.03 : 1
        Behavior on scale { NumberAnimation { duration: Look.instant; easing.type: Easing.OutBack } }
        Block {
            anchors.fill: parent
            color: Look.panel
            pressed: button.pressed
            MapThumbnailUI { id: icon; objectName: "_dailyPuzzleImage"; x: 20; anchors.verticalCenter: parent.verticalCenter; width: 160; height: 120 }
            Column {
                anchors { left: icon.right; leftMargin: 20; verticalCenter: parent.verticalCenter }
                spacing: 2
                Label { text: Words.puzzle_title; font.weight: Look.heavy }
                Label { objectName: "_dailyPuzzleTime"; color: Look.textFaint; font.pixelSize: 24 }
                Item {
                    objectName: "_reward"
                    Game.components: [{ type: "PuzzleRewardUI" }]
                    width: 302
                    height: 46
                    Picture { objectName: "_rewardIcon"; width: 46; height: 46 }
                    Label { objectName: "_rewardAmountText"; x: 54; height: 46; font.weight: Look.heavy }
                    Picture { objectName: "_dailyPuzzleCheck"; anchors { right: parent.right; verticalCenter: parent.verticalCenter } visible: false; width: 64; height: 64; source: Qt.resolvedUrl("../tasks/done.svg") }
                }
            }
        }
    }
}
