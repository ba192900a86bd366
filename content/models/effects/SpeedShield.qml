import QtQuick
import Orvanta
import Orvanta.Models

// A bubble in a hurry: stripes sweep over it, and it gives speed when it bursts.
Toy {
    id: shield

    component Stripes: Part {
        property real start: 0
        readonly property real way: (shield.age * 1.6 + start) % 1
        x: 70 - 150 * way
        scale: Qt.vector3d(1, 1, 1).times(Math.sin(Math.PI * way) + 0.01)
        TubeShape { path: [[-30,62,66],[14,34,80],[28,0,84],[14,-34,80],[-30,-62,66]]; radii: [2,7,9,7,2]; color: Look.panel; glow: 1; twin: true; outlined: false }
    }

    Bubble { age: shield.age; tint: "#ff9d1f" }
    Stripes {}
    Stripes { start: 0.5 }
}
