import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A closed box with a random item. It opens within the first second.
Toy {
    id: box
    readonly property real open: Math.max(0, box.age - 0.75) * 4  // begins after 0.75 seconds
    readonly property real rattle: open ? 0 : Math.sin(box.age * 40) * Math.min(box.age, 0.7)

    Node {
        y: 30 * Math.abs(Math.sin(Math.min(box.age, 0.75) * 12.6))
        eulerRotation.z: 14 * box.rattle
        Part {
            BoxShape { at: "0,34,0"; size: "74,66,74"; round: 10; color: Look.zuziru }
            TubeShape { path: [[-13,45,41],[0,56,41],[11,44,41],[0,29,41]]; radii: [5]; color: Look.gold; glow: 0.6; twin: true; outlined: false }
            SpotShape { at: "0,16,42"; reach: 6; color: Look.gold; glow: 0.6 }
        }
        Part {
            position: Qt.vector3d(-40 * box.open, 72 + 70 * box.open, 0)
            eulerRotation.z: 90 * box.open
            BoxShape { size: "84,18,84"; round: 7; color: "#b58cff" }
        }
    }
    Pop {
        age: box.age
        delay: 0.75
        y: 96
        StarShape { reach: 44; color: Look.gold; glow: 0.8 }
    }
}
