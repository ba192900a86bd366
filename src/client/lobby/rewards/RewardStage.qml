import QtQuick
import Orvanta

// The base of screens that present a reward in front of a sun, which has the colour of the reward's rarity. A
// click anywhere shows the next reward or closes the screen.
ScreenFrame {
    id: stage
    property real rarity: 1
    property color color: Look.rarities[stage.rarity - 1]
    property string title
    property string buttonText: Words.btn_ok  // if it is empty, there is no button
    property alias canvas: canvas
    default property alias content: middle.data

    takesKeys: true

    ButtonArea {
        id: canvas
        anchors { fill: parent; margins: -40 }  // keeps the frame that marks the focused item off the screen
        preferred: true
        Dim {}
        Rectangle {
            id: sun
            anchors { centerIn: parent; verticalCenterOffset: -30 }
            width: 720
            height: 720
            radius: 360
            color: stage.color
            border { color: Qt.darker(stage.color, 1.3); width: 14 }
            Image {
                id: rays
                anchors { fill: parent; margins: 14 }
                source: "rays.svg"
                sourceSize: Qt.size(700, 700)
            }
            Rectangle {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 60
                width: 420
                height: 420
                radius: 210
                color: Look.panel
                opacity: 0.85
            }
            Item { id: middle; anchors.fill: parent }
        }
        BigLabel {
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 2 * Look.margin }
            text: stage.title
            size: 72
            color: Look.gold
        }
        Block {
            visible: stage.buttonText !== ""
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 2.5 * Look.margin }
            width: Math.max(320, word.implicitWidth + 2 * Look.margin)
            height: 120
            color: Look.primary
            pressed: canvas.pressed
            Label { id: word; anchors.centerIn: parent; text: stage.buttonText; color: Look.textOnColor; font { pixelSize: 44; weight: Look.heavy } }
        }
    }

    ParallelAnimation {
        objectName: "Appear"
        NumberAnimation { target: sun; property: "scale"; from: 0.6; to: 1; duration: 320; easing.type: Easing.OutBack }
        NumberAnimation { target: rays; property: "rotation"; from: -50; to: 0; duration: 1200; easing.type: Easing.OutCubic }
    }
}
