import QtQuick
import Orvanta

// Leaves the middle free, where the winners are visible.
ScreenFrame {
    id: screen
    takesKeys: true
    keysPause: Look.readingTime

    TouchArea { anchors.fill: parent }
    Row {
        x: 2 * Look.margin
        y: Look.margin
        spacing: 10
        scale: screen.shown ? 1 : 2
        transformOrigin: Item.Left
        Behavior on scale { NumberAnimation { duration: 2 * Look.screen; easing.type: Easing.OutBack } }
        BigLabel { objectName: "_rankTxt"; size: 220; color: Look.gold }
        BigLabel { objectName: "_rankSuffix"; anchors { bottom: parent.bottom; bottomMargin: 36 } size: 72; color: Look.gold }
        BigLabel { anchors { bottom: parent.bottom; bottomMargin: 36 } text: "  " + Words.tutorial_complete; size: 72 }
    }
    PushButton {
        objectName: "_btnExit"
        anchors { right: parent.right; top: parent.top; margins: 2 * Look.margin }
        height: 130
        text: Words.btn_next
        color: Look.primary
    }
}
