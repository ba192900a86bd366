import QtQuick
import Orvanta

// A stripe that stays behind whoever runs to the right.
Part {
    id: streak

    required property real age
    property real start       // share of its way
    property real reach: 130  // how far it falls back
    property real way: (age * 3 + start) % 1
    property color tint: "#fff0b8"

    x: -50 - reach * way
    scale: Qt.vector3d(Math.sin(Math.PI * way) + 0.01, 1, 1)
    TubeShape { path: [[44,0,0],[0,0,0],[-60,0,0]]; radii: [1,5,6,5,3,1]; color: streak.tint; glow: 1; outlined: false }
}
