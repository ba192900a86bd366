import QtQuick
import Orvanta

// A glow that flickers while the dead zone is near.
Rectangle {
    id: glow
    property real nearness  // from 0, far away, to 1

    visible: nearness > 0
    width: 30 + 140 * nearness
    gradient: Gradient {
        orientation: Gradient.Horizontal
        GradientStop { position: 0; color: glow.color }
        GradientStop { position: 1; color: "transparent" }
    }
    SequentialAnimation on opacity {
        running: glow.visible
        loops: Animation.Infinite
        NumberAnimation { to: 1; duration: 180 }
        NumberAnimation { to: 0.8; duration: 240 }
    }
}
