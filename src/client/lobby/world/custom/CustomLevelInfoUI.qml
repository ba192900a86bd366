import QtQuick
import Orvanta

PopupFrame {
    id: popup

    MapHeader { width: 1160 }
    Row {
        spacing: Look.margin
        MapThumbnailUI { objectName: "_imgMapThumbnail"; width: facts.height > 0 ? 720 : 1160; height: 400 }
        Column {
            id: facts
            width: 400
            spacing: Look.gap
            Column {
                objectName: "_layerPuzzle"
                Label { text: Words.puzzle_title; font.weight: Look.heavy }
                Label { objectName: "_dailyPuzzleDate"; color: Look.textFaint }
                PuzzleRewardUI { objectName: "_dailyPuzzleReward" }
            }
            RecordIndicatorUI { objectName: "_bestRecord"; title: Words.world_best; width: parent.width }
            PushButton { objectName: "_btnLeaderboard"; text: Words.world_leaderboard; width: parent.width }
        }
    }
    MyMapButtonsUI { objectName: "_myMapButtons" }
    Row {
        anchors.right: parent.right
        spacing: Look.gap
        PushButton { objectName: "_btnHost"; text: Words.map_host; height: 160; width: 340 }
        BigButton { objectName: "_btnPlay"; text: Words.world_play; width: 600 }
    }
    CloseButton { objectName: "_btnClose"; parent: popup.panel }
}
