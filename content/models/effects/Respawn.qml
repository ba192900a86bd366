import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A spinning star where a runner respawns.
Toy {
    id: light

    Part {
        y: 75
        eulerRotation.z: 200 * light.age
        scale: Qt.vector3d(1, 1, 1).times(1 + 0.15 * Math.sin(12 * light.age))
        StarShape { reach: 46; color: Look.gold; glow: 0.8 }
    }
    Node {
        y: 75
        PuffSource { rate: 50; life: 0.5; size: 18; area: "16,16,10"; spread: "40,40,10"; color: "#c9f5ff"; glow: 1 }
    }
}
