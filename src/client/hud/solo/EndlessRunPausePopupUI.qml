import QtQuick
import Orvanta

PopupFrame {
    id: popup
    Row {
        width: 900
        spacing: 16
        Label {
            objectName: "_txtMapName"
            width: 900 - lives.width - 16
            height: 72
            elide: Text.ElideRight
            font { pixelSize: Look.title; weight: Look.heavy }
        }
        Row {
            id: lives
            spacing: 12
            Picture { width: 72; height: 72; source: Qt.resolvedUrl("../icons/heart.svg") }
            Label { objectName: "_txtRemainLives"; height: 72; font { pixelSize: Look.title; weight: Look.heavy } }
        }
    }
    Label { objectName: "_txtCreator"; width: 900; elide: Text.ElideRight; color: Look.textFaint; font.pixelSize: Look.small }
    Row {
        spacing: 20
        MapThumbnailUI { objectName: "_imgMapThumbnail"; width: 290; height: 163 }
        Column {
            spacing: 11
            RecordIndicatorUI { objectName: "_bestRecordIndicator"; width: 590; title: Words.world_best }
            MapFact { width: 590; title: Words.world_clear_rate; valueName: "_txtClearRate" }
        }
    }
    MapVoteUI { objectName: "_mapVoteUI"; parent: popup.panel; anchors { horizontalCenter: parent.horizontalCenter; top: parent.bottom; topMargin: Look.gap } }
    PushButton { objectName: "_btnClose"; text: Words.ingame_setting_resume; color: Look.primary; preferred: true; width: 900 }
    SkipButton { objectName: "_btnSkip"; countName: "_txtRemainSkips"; width: 900 }
    PushButton { objectName: "_btnReturnToLobby"; text: Words.ingame_setting_returntolobby; color: Look.bad; width: 900 }
}
