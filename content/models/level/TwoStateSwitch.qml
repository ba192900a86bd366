import QtQuick
import Orvanta

// A seesaw that switches the level between red and blue. The end that is up has the next colour.
Toy {
    id: seesaw
    property real pressed: 0  // 1 while the level is red; set by the game
    // Swings to -1 or 1. `age` starts again from 0 when `pressed` changes.
    readonly property real tilt: (pressed ? 1 : -1) * (1 - 2 * Math.exp(-age * 9) * Math.cos(age * 14))

    Part {
        BoxShape { at: "0,6,0"; size: "96,12,70"; round: 5; color: "#4a3a78" }
        TurnedShape { at: "0,34,0"; profile: [[0,4],[8,-2],[20,-26]]; color: "#e8e4f4" }
    }
    Part {
        y: 38
        eulerRotation.z: 20 * seesaw.tilt
        BoxShape { at: "-25,0,0"; size: "48,14,62"; round: 6; color: "#f0484f"; glow: seesaw.pressed ? 0.5 : 0 }
        BoxShape { at: "25,0,0"; size: "48,14,62"; round: 6; color: "#2f7df4"; glow: seesaw.pressed ? 0 : 0.5 }
    }
}
