import QtQuick
import Orvanta
import Orvanta.Models

// A bubble in a hurry: a stripe sweeps over it, and it gives speed when it bursts.
Toy {
    id: shield

    Bubble { age: shield.age; tint: "#ff9d1f" }
    Part {
        readonly property real way: (shield.age * 2.4) % 1
        x: 70 - 150 * way
        scale: Qt.vector3d(1, 1, 1).times(Math.sin(Math.PI * way) + 0.01)
        TubeShape { path: [[-30,62,66],[28,0,84],[-30,-62,66]]; radii: [2,9,2]; color: Look.panel; glow: 1; twin: true; outlined: false }
    }
}
