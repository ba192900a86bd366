import QtQuick
import Orvanta

ClosablePopup {

    component MapTag: ButtonArea {
        id: tag
        property string filter
        property string value
        default property alias mark: holder.data
        objectName: "_btnTags"
        width: holder.childrenRect.width
        height: Look.touch
        scale: hovered ? 1.08 : 1
        Item { id: holder; anchors { fill: parent; topMargin: 18 } }
    }

    MapHeader {
        width: 1460
        Label { objectName: "_txtPublishedDate"; height: 40; color: Look.textFaint; font.pixelSize: 28 }
    }
    Row {
        spacing: Look.margin
        Item {
            width: 820
            height: 530
            MapThumbnailUI { objectName: "_imgMapThumbnail"; anchors.fill: parent }
            HeartButton { objectName: "_btnFavorites"; width: 120; height: 120; anchors { right: parent.right; top: parent.top; margins: 4 } }
            Row {
                anchors { left: parent.left; bottom: parent.bottom; leftMargin: 22; bottomMargin: 4 }
                spacing: 14
                MapTag { filter: "difficulty"; value: "Easy"; DifficultyMark { difficulty: 1; height: 60; text: Words.difficulty_easy } }
                MapTag { filter: "difficulty"; value: "Normal"; DifficultyMark { difficulty: 2; height: 60; text: Words.difficulty_normal } }
                MapTag { filter: "difficulty"; value: "Hard"; DifficultyMark { difficulty: 3; height: 60; text: Words.difficulty_hard } }
                MapTag { filter: "favorites"; Mark { color: Look.panel; height: 60; text: Words.world_favorites } }
                MapTag { filter: "official"; Mark { color: Look.panel; height: 60; text: Words.world_official } }
            }
        }
        Column {
            spacing: 14
            Row {
                spacing: 16
                Picture { objectName: "_imgMapModeIcon"; width: 84; height: 84 }
                Label { objectName: "_txtMapMode"; height: 84; font { pixelSize: 42; weight: Look.heavy } }
            }
            Row {
                height: 50
                spacing: 30
                MapCount { objectName: "_txtLikesCount"; icon: Qt.resolvedUrl("icons/like.svg") }
                MapCount { objectName: "_txtChallengesCount"; icon: Qt.resolvedUrl("icons/runs.svg") }
                MapCount { objectName: "_txtFinishesCount"; icon: Qt.resolvedUrl("icons/goal.svg") }
            }
            Label { objectName: "_txtMapModeDesc"; width: 600; wrapMode: Text.Wrap; lineHeight: 1.2 }
            Column {
                objectName: "_layerRecordPannel"
                spacing: 12
                RecordIndicatorUI { objectName: "_bestRecordIndicator"; title: Words.world_best }
                RecordIndicatorUI { objectName: "_myRecordIndicator"; title: Words.world_mine }
                MapFact { title: Words.world_clear_rate; valueName: "_txtClearRate" }
                PushButton { objectName: "_btnLeaderboard"; text: Words.world_leaderboard; width: 600; implicitHeight: 84 }
            }
        }
    }
    MyMapButtonsUI { objectName: "_myMapButtons" }
    Row {
        id: ways
        readonly property real quarter: (1460 - 3 * spacing) / 4
        anchors.right: parent.right
        spacing: Look.gap
        PushButton { id: host; objectName: "_btnHost"; text: Words.map_host; height: 160; width: ways.quarter }
        PushButton { objectName: "_btnSingleWithBot"; text: Words.world_with_bots; height: 160; width: ways.quarter }
        PushButton { id: official; objectName: "_btnPlayOnGameServer"; text: Words.world_official_run; height: 160; width: ways.quarter }
        BigButton { objectName: "_btnPlay"; text: Words.world_play; width: host.visible && official.visible ? ways.quarter : 600 }
    }
}
