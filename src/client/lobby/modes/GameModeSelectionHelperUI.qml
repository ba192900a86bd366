import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    takesKeys: true

    PopupCloser { Dim {} }
    Panel {
        anchors.centerIn: parent
        width: 1500
        height: 640
        scale: screen.shown ? 1 : 0.9
        Behavior on scale { NumberAnimation { duration: Look.screen; easing.type: Easing.OutBack } }

        ModeClip { objectName: "_video"; x: 20; y: 20; width: 800; height: 600; playing: screen.shown }
        Column {
            x: 860
            y: 60
            width: 580
            spacing: Look.gap
            Row {
                spacing: Look.gap
                Picture { objectName: "_imgIcon"; width: 96; height: 96 }
                Label { objectName: "_txtTitle"; height: 96; font { pixelSize: 60; weight: Look.heavy } }
            }
            Label { objectName: "_txtDesc"; width: parent.width; wrapMode: Text.Wrap; lineHeight: 1.15; font.pixelSize: 40 }
            Label { objectName: "_txtPlayerCount"; width: parent.width; wrapMode: Text.Wrap; color: Look.textFaint }
        }
        PushButton {
            objectName: "_btnSelect"
            preferred: true
            anchors { right: parent.right; bottom: parent.bottom; margins: 40 }
            width: 320
            color: Look.primary
            text: Words.select_button
        }
        CloseButton { objectName: "_btnClose" }
    }
}
