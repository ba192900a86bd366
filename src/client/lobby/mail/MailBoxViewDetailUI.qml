import QtQuick
import Orvanta

Item {
    id: letter
    Label {
        id: subject
        objectName: "_txtSubject"
        width: parent.width - 240  // place for the letter's buttons
        height: 72
        elide: Text.ElideRight
        font { pixelSize: Look.title; weight: Look.heavy }
    }
    Row {
        id: about
        anchors.top: subject.bottom
        spacing: Look.gap
        Label { objectName: "_txtSender"; height: 48; font.weight: Look.heavy; color: Look.secondary }
        Label { objectName: "_txtSendTime"; height: 48; color: Look.textFaint }
    }
    Rectangle { id: line; anchors { top: about.bottom; topMargin: Look.gap } width: parent.width; height: 4; radius: 2; color: Look.field }
    Label {
        objectName: "_txtBody"
        Game.components: [{ type: "TMPUGUILink" }]
        anchors { top: line.bottom; topMargin: Look.gap; bottom: rewards.top; bottomMargin: Look.gap }
        width: parent.width - (sender.source == "" ? 0 : sender.width)
        verticalAlignment: Text.AlignTop
        wrapMode: Text.WordWrap
        lineHeight: 1.25
        fontSizeMode: Text.Fit
        minimumPixelSize: 24
        font.pixelSize: 40
    }
    Picture {
        id: sender
        objectName: "_imgSender"
        anchors { right: parent.right; bottom: rewards.top; bottomMargin: Look.gap }
        width: 330
        height: 330
    }
    Row {
        id: rewards
        anchors { left: parent.left; bottom: parent.bottom }
        height: 140
        spacing: 8  // so that all rewards fit beside the button
        MailBoxViewDetailRewardUI { objectName: "_rewardUIs" }
        MailBoxViewDetailRewardUI { objectName: "_rewardUIs" }
        MailBoxViewDetailRewardUI { objectName: "_rewardUIs" }
        MailBoxViewDetailRewardUI { objectName: "_rewardUIs" }
        BigLabel { objectName: "_txtMore"; anchors.verticalCenter: parent.verticalCenter; size: 40 }
    }
    ButtonArea {
        id: take
        objectName: "_btnClaim"
        anchors { right: parent.right; bottom: parent.bottom }
        width: 300
        height: 120
        Glow { shown: take.interactable }
        Block {
            anchors.fill: parent
            color: take.interactable ? Look.primary : Look.edge
            pressed: take.pressed
            Label { anchors.centerIn: parent; text: Words.attendance_get; color: Look.textOnColor; font { pixelSize: 44; weight: Look.heavy } }
        }
    }
}
