import QtQuick
import Orvanta

PopupFrame {
    Row {
        width: 720
        spacing: 16
        Label {
            objectName: "_txtMapName"
            width: 720 - lives.width - 16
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
    PushButton { objectName: "_btnClose"; text: Words.ingame_setting_resume; color: Look.primary; preferred: true; width: 720 }
    SkipButton { objectName: "_btnSkip"; countName: "_txtRemainSkips"; width: 720 }
    PushButton { objectName: "_btnReturnToLobby"; text: Words.ingame_setting_returntolobby; color: Look.bad; width: 720 }
}
