import QtQuick
import Orvanta
import Orvanta.Models

// A small missile with eyes, which follows its target.
Toy {
    id: missile

    Exhaust { x: -34; age: missile.age; size: 18 }
    Part {
        eulerRotation.x: 12 * Math.sin(missile.age * 14)
        PlateShape { at: "-26,0,0"; outline: [[-14,-36],[0,-34],[16,0],[0,34],[-14,36],[-6,0]]; size: "0,0,9"; smooth: false; round: 3; color: Look.secondary }
        TurnedShape { turn: "0,0,-90"; smooth: false; profile: [[1,42],[10,39],[18,30],[23,16],[24,-6],[17,-32],[1,-34]]; color: Look.bad }
        TurnedShape { turn: "0,0,-90"; profile: [[25,-8],[26,-12],[23,-20]]; color: "#ffe3d6"; outlined: false }
        SpotShape { at: "16,7,21"; reach: 12; color: "white"; glow: 0.6 }
        SpotShape { at: "20,7,24"; reach: 7; color: Look.ink }
    }
}
