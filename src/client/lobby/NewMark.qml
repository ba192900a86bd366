import QtQuick
import Orvanta

// A pulsing exclamation mark on a button that leads to something new, such as a reward to claim.
Item {
    id: mark
    width: 44
    height: 44

    Rectangle {
        id: glow
        anchors.centerIn: parent
        width: 44
        height: 44
        radius: 22
        color: Look.gold
    }
    Rectangle {
        anchors.fill: parent
        radius: 22
        color: Look.bad
        border { color: Look.panel; width: 5 }
        Label { anchors.centerIn: parent; text: "!"; color: Look.textOnColor; font { pixelSize: 28; weight: Look.heavy } }
    }
    SequentialAnimation {
        running: mark.visible
        loops: Animation.Infinite
        ParallelAnimation {
            NumberAnimation { target: glow; property: "scale"; from: 1; to: 2; duration: 900; easing.type: Easing.OutCubic }
            NumberAnimation { target: glow; property: "opacity"; from: 0.8; to: 0; duration: 900 }
        }
        PauseAnimation { duration: 500 }
    }
}
