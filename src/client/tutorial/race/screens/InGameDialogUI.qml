import QtQuick
import Orvanta

// A speech bubble above the runner.
ScreenFrame {
    takesKeys: true
    keysPause: Look.reactionTime  // the dialog appears during a run

    ButtonArea {
        id: canvas
        objectName: "_blockRaycastCanvas"
        anchors.fill: parent
        silent: true
        Rectangle { anchors.fill: parent; color: Look.ink; opacity: 0.5 }
    }
    ButtonArea {
        id: dialog
        objectName: "_dialogBox"
        preferred: true
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 210 }
        width: content.width + 2 * Look.margin
        height: content.height + 2 * Look.gap
        Panel { anchors.fill: parent }
        Column {
            id: content
            anchors.centerIn: parent
            spacing: Look.gap
            Label {
                objectName: "_txtMessage"
                width: Math.min(implicitWidth, 1000)
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.Wrap
                font { pixelSize: Look.title; weight: Look.heavy }
            }
            Block {  // shows that the game waits for a press, which can be anywhere
                visible: canvas.visible
                anchors.horizontalCenter: parent.horizontalCenter
                width: 240
                height: 80
                color: Look.primary
                pressed: dialog.pressed
                Label { anchors.centerIn: parent; text: Words.btn_ok; color: Look.textOnColor; font.weight: Look.heavy }
            }
        }
    }
    PushButton {
        objectName: "_skipButton"
        anchors { right: parent.right; top: parent.top; topMargin: Look.gap; rightMargin: 160 }
        height: 80
        text: Words.intro_skip
    }
}
