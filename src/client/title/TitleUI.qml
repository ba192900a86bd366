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
    BigButton {
        objectName: "_btnGoToLobby"
        visible: false
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 60 }
        text: Words.lobbyui_play_button
    }
    Label { objectName: "_versionTxt"; x: Look.gap; anchors { bottom: parent.bottom; bottomMargin: Look.gap } color: Look.textOnColor; opacity: 0.8; font.pixelSize: Look.small }
}
