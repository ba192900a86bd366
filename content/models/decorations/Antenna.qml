import QtQuick
import Orvanta

// A satellite dish with a lamp.
Toy {
    id: antenna
    Part {
        outlined: false
        TurnedShape { profile: [[8,330],[14,120],[40,10],[44,-10]]; color: "#6f66c4" }
        BoxShape { at: "0,70,0"; size: "92,14,40"; round: 6; color: "#8ff0f2" }
        BoxShape { at: "0,200,0"; size: "60,12,30"; round: 5; color: "#8ff0f2" }
    }
    Part {
        y: 270
        eulerRotation: Qt.vector3d(0, 24 * Math.sin(antenna.age * 0.7), 52)
        outlined: false
        DomeShape { at: "0,26,0"; turn: "180,0,0"; size: "230,70,150"; color: "#c9c3ff" }
        BoxShape { at: "0,52,0"; size: "10,70,10"; round: 4; color: "#6f66c4" }
        BallShape { at: "0,90,0"; size: "30,30,30"; color: "#ffd23f"; glow: 0.6 }
    }
    Part {
        y: 345
        scale: Qt.vector3d(1, 1, 1).times(antenna.age % 2 < 0.3 ? 1.5 : 1)
        outlined: false
        BallShape { size: "26,26,26"; color: "#ff7aa8"; glow: 1 }
    }
}
