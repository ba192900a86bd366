import QtQuick
import Orvanta

// A bubble above the runner's head.
ScreenFrame {
    takesKeys: true
    keysPause: Look.surprise  // he is running

    ButtonArea {
        objectName: "_blockRaycastCanvas"
        anchors.fill: parent
        silent: true
        Rectangle { anchors.fill: parent; color: Look.ink; opacity: 0.5 }
    }
    ButtonArea {
        objectName: "_dialogBox"
        preferred: true
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 210 }
        width: message.width + 2 * Look.margin
        height: message.height + 2 * Look.gap
        Panel { anchors.fill: parent }
        Label {
            id: message
            objectName: "_txtMessage"
            anchors.centerIn: parent
            width: Math.min(implicitWidth, 1000)
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            font { pixelSize: Look.title; weight: Look.heavy }
        }
    }
    PushButton {
        objectName: "_skipButton"
        anchors { right: parent.right; top: parent.top; topMargin: Look.gap; rightMargin: 160 }
        height: 80
        text: Words.intro_skip
    }
}
