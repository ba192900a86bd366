import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    animated: false
    takesKeys: true

    TitlePicture {}
    Column {  // as on the loading screen, which comes before and after
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Look.margin }
        spacing: 8
        BigLabel { objectName: "_loadingTxt"; anchors.horizontalCenter: parent.horizontalCenter; size: Look.body }
        ProgressBar { objectName: "_loadingProgressBar"; width: 1100; track: Qt.darker(Look.secondary, 1.5) }
    }
    ButtonArea {
        id: play
        objectName: "_btnGoToLobby"
        visible: false
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 90 }
        width: 520
        height: 170
        Block {
            anchors.fill: parent
            color: play.hovered ? Qt.lighter(Look.primary, 1.08) : Look.primary
            pressed: play.pressed
            depth: 16
            radius: 40
            Label { anchors.centerIn: parent; text: Words.lobbyui_play_button; color: Look.textOnColor; font { pixelSize: 84; weight: Look.heavy } }
        }
    }
    Label { objectName: "_versionTxt"; x: Look.gap; anchors { bottom: parent.bottom; bottomMargin: Look.gap } color: Look.textOnColor; opacity: 0.8; font.pixelSize: Look.small }
}
