import QtQuick
import Orvanta

// A glow around something that the player can claim.
Rectangle {
    id: glow
    property bool shown: true
    anchors { fill: parent; margins: -10 }
    radius: Look.radius + 10
    color: Look.gold
    visible: shown
    SequentialAnimation on opacity {
        running: glow.visible
        loops: Animation.Infinite
        NumberAnimation { from: 1; to: 0.3; duration: 700; easing.type: Easing.InOutSine }
        NumberAnimation { from: 0.3; to: 1; duration: 700; easing.type: Easing.InOutSine }
    }
}
