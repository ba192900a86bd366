import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    takesKeys: true

    TouchArea { anchors.fill: parent; Dim {} }
    Panel {
        anchors.centerIn: parent
        width: 1400
        height: 540
        scale: screen.shown ? 1 : 0.9
        Behavior on scale { NumberAnimation { duration: Look.screen; easing.type: Easing.OutBack } }

        ObjectClip { objectName: "_video"; x: 20; y: 20; width: 800; height: 500; playing: screen.shown }
        Column {
            x: 860
            y: 110
            width: 500
            spacing: Look.gap
            Label { objectName: "_txtName"; width: parent.width; wrapMode: Text.Wrap; font { pixelSize: 60; weight: Look.heavy } }
            Label { objectName: "_txtDescription"; width: parent.width; wrapMode: Text.Wrap; lineHeight: 1.15; font.pixelSize: 40 }
        }
        CloseButton { objectName: "_btnClose" }
    }
}
