import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A lump of slime that spreads on the ground and holds the runners who step into it.
Toy {
    id: slime
    readonly property real wobble: 0.08 * Math.sin(age * 4)

    Node {
        y: -30
        scale: Qt.vector3d(1 + slime.wobble, 1 - slime.wobble, 1)
        Part {
            TurnedShape { smooth: false; profile: [[1,16],[44,14],[62,6],[65,0]]; color: "#6fc41c" }
            TurnedShape { at: "-14,4,0"; smooth: false; profile: [[1,42],[14,39],[26,28],[33,10],[34,2]]; color: "#9be82f" }
            TurnedShape { at: "30,4,6"; smooth: false; profile: [[1,25],[11,22],[20,12],[23,2]]; color: "#9be82f" }
            SpotShape { at: "-22,36,24"; reach: 8; color: "#f0ffc4"; glow: 1 }
            SpotShape { at: "26,20,27"; reach: 5; color: "#f0ffc4"; glow: 1 }
        }
        Node {
            y: 30
            PuffSource { rate: 3; life: 0.7; size: 15; area: "40,4,20"; speed: "0,50,0"; color: "#c9f56b"; glow: 0.6 }
        }
    }
}
