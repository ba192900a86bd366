import QtQuick
import Orvanta

PopupFrame {
    Label {
        anchors.horizontalCenter: parent.horizontalCenter
        text: Words.party_join_title
        font { pixelSize: Look.title; weight: Look.heavy }
    }
    TextField { objectName: "_roomCode"; anchors.horizontalCenter: parent.horizontalCenter; width: 480; height: 120 }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Look.gap
        PushButton { objectName: "_btnCancel"; text: Words.btn_cancel }
        PushButton { objectName: "_btnEnter"; text: Words.lobby_join; color: Look.primary; preferred: true }
    }
}
