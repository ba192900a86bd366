import QtQuick
import Orvanta

ScreenFrame {
    id: mailBox
    takesKeys: true

    LobbyBackground { color: "#17928b" }
    LobbyHeader { id: header; closeName: "_btnClose"; title: Words.lobby_mail }
    Rectangle {
        anchors { left: header.right; leftMargin: Look.gap; verticalCenter: header.verticalCenter }
        width: Math.max(height, count.implicitWidth + 32)
        height: 64
        radius: 32
        color: Look.ink
        Label { id: count; objectName: "_txtMailCount"; anchors.centerIn: parent; color: Look.textOnColor; font.weight: Look.heavy }
    }

    Item {
        id: list
        x: Look.margin
        anchors { top: parent.top; topMargin: 170; bottom: parent.bottom; bottomMargin: Look.margin }
        width: 760
        ScrollArea {
            objectName: "_mailScroll"
            property real contentSpace: 0
            anchors { fill: parent; margins: -10; bottomMargin: Look.touch + Look.gap }
        }
        Row {
            anchors.bottom: parent.bottom
            spacing: Look.gap
            PushButton { objectName: "_btnAllClaim"; text: Words.mail_take_all; color: Look.primary; width: 368 }
            PushButton { objectName: "_btnDeleteReadMail"; text: Words.mail_delete_read; width: 368 }
        }
    }
    Panel {
        id: paper
        anchors { left: list.right; leftMargin: Look.margin; right: parent.right; rightMargin: Look.margin; top: list.top; bottom: parent.bottom; bottomMargin: Look.margin + Look.depth }
        Picture { anchors.centerIn: parent; width: 260; height: 260; opacity: 0.25; visible: !letter.visible; source: Qt.resolvedUrl("../icons/mail.svg") }
        Label {
            anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: 190 }
            text: empty.visible ? Words.mail_empty : Words.mail_choose
            visible: !letter.visible
            color: Look.textFaint
        }
        Item { id: empty; objectName: "_objEmpty" }
        Item {
            id: letter
            objectName: "_objLetter"
            property bool important: false
            anchors { fill: parent; margins: Look.margin }
            visible: false
            MailBoxViewDetailUI { objectName: "_detail"; anchors.fill: parent }
            Row {
                anchors.right: parent.right
                spacing: Look.gap
                RoundButton { objectName: "_btnImportant"; color: Look.field; icon: letter.important ? Qt.resolvedUrl("star.svg") : Qt.resolvedUrl("no_star.svg") }
                RoundButton { objectName: "_btnDeleteCurrentMail"; color: Look.field; icon: Qt.resolvedUrl("bin.svg") }
            }
        }
    }
}
