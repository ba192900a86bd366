import QtQuick
import Orvanta
import Orvanta.Models

// A teleport behind golden bars, which a runner with a key unlocks.
Toy {
    id: gate
    property real entrance: 0  // 1 if runners can enter here; set by the game
    property real pressed: 0   // 1 once the gate is unlocked; set by the game
    // How far the bars have moved away, from 0 to 1. `age` starts again from 0 when `pressed` changes.
    readonly property real open: pressed ? Math.min(1, age * 4) : 0

    component Arm: TubeShape { path: [[6,0,0],[22,12,0],[30,34,0],[20,56,0]]; radii: [3,8,6,2]; color: "#fff0b8"; glow: 0.9; outlined: false }

    Part {
        RingShape { reach: 78; thick: 13; color: gate.entrance ? Look.gold : "#efe0a8" }
    }
    Part {
        visible: gate.entrance
        eulerRotation.z: gate.age * 220 * gate.pressed
        SpotShape { reach: 68; color: "#6b4a10" }
        Arm {}
        Arm { turn: "0,0,120" }
        Arm { turn: "0,0,240" }
    }
    Part {
        visible: gate.entrance && gate.open < 1
        y: 130 * gate.open
        scale: Qt.vector3d(1 - gate.open, 1, 1).plus(Qt.vector3d(0.01, 0, 0))
        BoxShape { at: "-36,0,26"; size: "11,128,11"; round: 4; color: "#8a6a2a" }
        BoxShape { at: "36,0,26"; size: "11,128,11"; round: 4; color: "#8a6a2a" }
        BoxShape { at: "0,0,24"; size: "11,146,11"; round: 4; color: "#8a6a2a" }
        BoxShape { at: "0,-6,36"; size: "52,44,18"; round: 8; color: Look.gold }
        TubeShape { at: "0,16,36"; path: [[-16,0,0],[-16,14,0],[0,26,0],[16,14,0],[16,0,0]]; radii: [6]; color: "#e8e4f4" }
        SpotShape { at: "0,-2,46"; reach: 8; color: Look.ink }
        BoxShape { at: "0,-12,46"; size: "6,16,3"; color: Look.ink; outlined: false }
    }
}
