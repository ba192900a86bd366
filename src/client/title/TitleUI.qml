import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    animated: false
    takesKeys: true

    TitlePicture {}
    Column {  // at the same place as on the loading screen, which is shown before and after the title
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Look.margin }
        spacing: 8
        BigLabel { objectName: "_loadingTxt"; anchors.horizontalCenter: parent.horizontalCenter; size: Look.body }
        ProgressBar { objectName: "_loadingProgressBar"; width: 1100; track: Qt.darker(Look.secondary, 1.5) }
    }
    BigLabel {  // a message for new players
        objectName: "_layerAnnounceNotUseData"
        // Above the button.
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 250 }
        visible: false
        text: Words.title_no_account_needed
        size: Look.title
    }
    BigButton {
        objectName: "_btnGoToLobby"
        visible: false
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 60 }
        text: Words.lobbyui_play_button
    }
    Column {  // sign-in with external accounts
        anchors { right: parent.right; bottom: parent.bottom; margins: 60 }
        spacing: Look.gap
        PushButton { objectName: "_btnGoogleSignin"; visible: false; width: 420; text: Words.title_sign_in_google }
        PushButton { objectName: "_btnAppleSignin"; visible: false; width: 420; text: Words.title_sign_in_apple }
    }
    Label { objectName: "_versionTxt"; x: Look.gap; anchors { bottom: parent.bottom; bottomMargin: Look.gap } color: Look.textOnColor; style: Text.Outline; styleColor: Look.ink; font.pixelSize: Look.small }
}
