import QtQuick
import Orvanta
import Orvanta.Models

// A bubble with arrows that fly ahead of it. When it blocks an attack, it bursts and makes its runner faster.
Toy {
    id: shield

    component Arrow: Part {
        property real start
        readonly property real progress: (shield.age * 1.8 + start) % 1
        x: 104 + 46 * progress
        scale: Qt.vector3d(1, 1, 1).times(Math.sin(Math.PI * progress) + 0.01)
        PlateShape { outline: [[-16,-34],[2,-34],[20,0],[2,34],[-16,34],[2,0]]; size: "0,0,12"; round: 3; smooth: false; color: "#ff9d1f"; glow: 0.5 }
    }

    Bubble { age: shield.age; tint: "#ff9d1f" }
    Arrow {}
    Arrow { start: 0.5 }
}
