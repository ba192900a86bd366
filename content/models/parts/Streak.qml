import QtQuick
import Orvanta

// A stripe that flies back from a runner who runs to the right.
Part {
    id: streak

    required property real age  // the age of the model
    property real start         // from 0 to 1, where on its way the stripe starts
    readonly property real progress: (age * 3 + start) % 1
    property color tint: "#fff0b8"

    x: -50 - 130 * progress
    scale: Qt.vector3d(Math.sin(Math.PI * progress) + 0.01, 1, 1)
    TurnedShape { turn: "0,0,90"; smooth: false; profile: [[0,60],[5,24],[6,-10],[0,-44]]; color: streak.tint; glow: 1; outlined: false }
}
