import QtQuick
import Orvanta

Item {
    id: tab
    anchors.fill: parent

    Row {
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 176 }
        spacing: Look.margin
        Panel {
            width: 860
            height: 852
            Column {
                x: Look.margin
                y: 30
                width: parent.width - 2 * Look.margin
                spacing: 20
                Column {
                    width: parent.width
                    Label { objectName: "_txtMapName"; width: parent.width; height: 64; elide: Text.ElideRight; font { pixelSize: Look.title; weight: Look.heavy } }
                    Label { objectName: "_txtMapCreator"; width: parent.width; height: 40; elide: Text.ElideRight; color: Look.textFaint; font.pixelSize: 28 }
                }
                MapThumbnailUI { objectName: "_dailyPuzzleThumbnail"; width: parent.width; height: 398 }
                Item {
                    width: parent.width
                    height: 80
                    PuzzleRewardUI { objectName: "_reward" }
                    Row {
                        anchors.right: parent.right
                        spacing: 12
                        Picture { width: 52; height: 52; anchors.verticalCenter: parent.verticalCenter; source: Qt.resolvedUrl("../world/icons/clock.svg") }
                        Label { objectName: "_txtRemainingTime"; height: 80; color: Look.textFaint; font.weight: Look.heavy }
                    }
                }
                Row {
                    spacing: Look.gap
                    PuzzleLivesUI { objectName: "_indicator" }
                    BigButton { objectName: "_btnEnterPuzzle"; width: 536; height: 140; text: Words.world_play }
                }
            }
        }
        Panel {
            width: 940
            height: 852
            Label { x: Look.margin; y: 30; height: 64; text: Words.world_today; font { pixelSize: Look.title; weight: Look.heavy } }
            DailyPuzzleLeaderboardUI { objectName: "_leaderboard"; x: Look.margin; y: 112 }
        }
    }
}
