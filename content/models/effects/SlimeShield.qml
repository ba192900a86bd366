import QtQuick
import Orvanta
import Orvanta.Models

// A dripping bubble of slime around a runner.
Toy {
    id: shield

    component Drip: Part {
        property real start
        readonly property real progress: (shield.age * 0.9 + start) % 1
        y: -70 - 50 * progress * progress
        scale: Qt.vector3d(1, 1 + progress, 1).times(Math.sin(Math.PI * Math.sqrt(progress)) + 0.01)
        BallShape { size: "24,30,24"; color: "#9be82f"; glow: 0.3 }
    }

    Bubble { age: shield.age; tint: "#6fc41c" }
    Part {
        scale: Qt.vector3d(1 + 0.05 * Math.sin(shield.age * 5), 1, 1).times(Math.min(shield.age * 6, 1) + 0.01)
        TubeShape { path: [[-86,48,0],[-50,88,0],[0,104,0],[50,88,0],[86,48,0]]; radii: [10,20,17,22,9]; color: "#9be82f"; glow: 0.2 }
        TubeShape { path: [[-50,86,20],[-48,48,30]]; radii: [13,9]; color: "#9be82f"; glow: 0.2; twin: true }
        TubeShape { path: [[34,92,20],[36,66,30]]; radii: [12,8]; color: "#9be82f"; glow: 0.2; twin: true }
    }
    Drip { x: -46 }
    Drip { x: 8; start: 0.4 }
    Drip { x: 52; start: 0.75 }
}
