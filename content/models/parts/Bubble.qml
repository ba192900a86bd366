import QtQuick
import QtQuick3D
import Orvanta

// A wobbling bubble around a protected runner.
Node {
    id: bubble

    required property real age
    property color tint: Look.secondary
    readonly property real grown: Math.min(age * 6, 1)
    readonly property real wobble: 0.03 * Math.sin(age * 5) + 0.25 * Math.sin(age * 22) * Math.exp(-age * 7)

    scale: Qt.vector3d(grown * (1 + wobble), grown * 1.2 * (1 - wobble), grown)

    Part {
        RingShape { reach: 96; thick: 4; color: bubble.tint; glow: 0.5 }
        TubeShape { path: [[-72,26,24],[-46,62,24]]; radii: [6]; color: "white"; glow: 1; twin: true; outlined: false }
        BallShape { at: "-78,2,24"; size: "11,13,8"; color: "white"; glow: 1; twin: true; outlined: false }
    }
    Toy {  // the far side of the bubble, drawn nearly transparent
        mirrored: true
        material.solid: 0.22
        Part {
            TurnedShape { turn: "90,0,0"; smooth: false; profile: [[1,75],[66,56],[94,0],[66,-56],[1,-75]]; color: "white"; glow: 1; outlined: false }
        }
    }
}
