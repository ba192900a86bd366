import QtQuick
import Orvanta
import Orvanta.Models

// Small and eager: it has seen somebody.
Toy {
    id: missile

    Exhaust { x: -34; age: missile.age; size: 18 }
    Part {
        eulerRotation.x: 12 * Math.sin(missile.age * 14)
        PlateShape { at: "-26,0,0"; outline: [[-14,-36],[0,-34],[16,0],[0,34],[-14,36],[-6,0]]; size: "0,0,9"; smooth: false; round: 3; color: Look.secondary }
        TurnedShape { turn: "0,0,-90"; profile: [[1,42],[14,36],[23,18],[24,-6],[17,-32],[1,-34]]; color: Look.bad }
        TurnedShape { turn: "0,0,-90"; profile: [[25,-8],[26,-12],[23,-20]]; color: "#ffe3d6"; outlined: false }
        BallShape { at: "16,7,17"; size: "24,26,14"; color: "white"; glow: 0.6; twin: true; outlined: false }
        BallShape { at: "20,7,23"; size: "12,15,8"; color: Look.ink; twin: true; outlined: false }
    }
}
