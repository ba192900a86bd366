import QtQuick
import QtQuick3D
import Orvanta

// A lump that spreads where it lies, and holds fast whoever steps in it.
Toy {
    id: slime
    readonly property real wobble: 0.08 * Math.sin(age * 4)

    Node {
        y: -30
        scale: Qt.vector3d(1 + slime.wobble, 1 - slime.wobble, 1)
        Part {
            DomeShape { size: "132,34,100"; color: "#6fc41c" }
            DomeShape { at: "-14,6,0"; size: "64,84,70"; color: "#9be82f" }
            DomeShape { at: "30,4,6"; size: "44,48,54"; color: "#9be82f" }
            BallShape { at: "-22,36,22"; size: "20,10,10"; turn: "-30,0,24"; color: "#f0ffc4"; glow: 1; twin: true; outlined: false }
            BallShape { at: "26,20,26"; size: "12,7,8"; turn: "-30,0,10"; color: "#f0ffc4"; glow: 1; twin: true; outlined: false }
        }
        Node {
            y: 30
            PuffSource { rate: 3; life: 0.7; size: 15; area: "40,4,20"; speed: "0,50,0"; color: "#c9f56b"; glow: 0.6 }
        }
    }
}
