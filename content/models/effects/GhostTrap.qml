import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Ghosts that cover the player's view for four seconds. The model fills the screen, which is 16 cells wide.
Toy {
    id: trap
    material.solid: 0.8

    component Boo: Part {
        id: boo
        property real start
        property real size: 1
        // From 0, below the screen, to 1. The ghost rises after `start` seconds and leaves before the end.
        readonly property real there: Math.min(1, Math.max(0, (trap.age - start) * 3)) * Math.min(1, Math.max(0, (3.9 - trap.age) * 3))
        readonly property real phase: trap.age * 1.3 + start * 7
        visible: there > 0
        position: Qt.vector3d(520 * Math.sin(phase), 60 + 130 * Math.sin(phase * 1.7) - 700 * (1 - there), 0)
        eulerRotation.z: -14 * Math.cos(phase)
        eulerRotation.y: 40 * Math.cos(phase)  // faces the direction in which it moves
        scale: Qt.vector3d(size, size * (1 + 0.06 * Math.sin(trap.age * 9)), size)
        TurnedShape { smooth: false; profile: [[1,210],[70,196],[122,150],[146,70],[140,-80],[168,-190],[96,-150],[1,-170]]; color: "#f4f0ff"; glow: 0.5 }
        BallShape { at: "-42,70,126"; size: "44,70,20"; color: Look.ink; outlined: false }
        BallShape { at: "42,70,126"; size: "44,70,20"; color: Look.ink; outlined: false }
        BallShape { at: "0,-30,142"; size: "64,92,20"; color: "#5b3b8f"; outlined: false }
    }

    Boo { size: 1 }
    Boo { start: 0.5; size: 0.65 }
    Boo { start: 0.9; size: 0.8 }
}
