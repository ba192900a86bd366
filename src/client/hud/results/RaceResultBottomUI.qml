import QtQuick
import Orvanta

ScreenFrame {
    takesKeys: question.visible  // not while the player watches, so that a key can't leave by accident
    keysPause: Look.reactionTime
    Panel {
        id: question
        objectName: "_choice"  // at the side, because the winner of a round is shown in the middle
        anchors { right: parent.right; bottom: parent.bottom; margins: Look.gap }
        width: choice.width + 2 * Look.margin
        height: choice.height + 2 * Look.gap
        Column {
            id: choice
            anchors.centerIn: parent
            spacing: Look.gap
            Label {
                anchors.horizontalCenter: parent.horizontalCenter
                text: Words.race_out
                font { pixelSize: Look.title; weight: Look.heavy }
            }
            Row {
                spacing: Look.gap
                PushButton { objectName: "_btnLobby"; text: Words.ingame_setting_returntolobby }
                PushButton { objectName: "_btnObserve"; text: Words.race_observe; color: Look.primary; preferred: true }
            }
        }
    }
    PushButton {
        objectName: "_btnLobbyObserve"
        visible: false
        anchors { right: parent.right; bottom: parent.bottom; margins: Look.margin }
        text: Words.ingame_setting_returntolobby
        RoundKey { action: "PlayerReady" }
    }
}
