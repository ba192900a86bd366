import QtQuick
import Orvanta

Toy {
    id: torch
    readonly property real flicker: Math.sin(torch.age * 9) + Math.sin(torch.age * 14.3)

    Part {
        outlined: false
        BoxShape { at: "0,80,-10"; size: "18,170,16"; round: 6; color: "#8a5f70" }
        TurnedShape { at: "0,176,-10"; profile: [[40,24],[34,0],[12,-26]]; smooth: false; color: "#c98a7a" }
    }
    Part {
        y: 194
        z: -10
        scale: Qt.vector3d(1 - 0.05 * torch.flicker, 1 + 0.1 * torch.flicker, 1)
        outlined: false
        TurnedShape { profile: [[1,112],[18,66],[32,26],[26,2],[2,-6]]; color: "#ff8f3f"; glow: 1 }
        TurnedShape { at: "0,0,16"; profile: [[1,66],[10,40],[18,16],[14,2],[2,-2]]; color: "#ffe08a"; glow: 1 }
    }
}
