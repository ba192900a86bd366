import QtQuick
import Orvanta
import Orvanta.Models

// A large rocket, on which runners can ride. It only hurts those who touch it from below.
Toy {
    id: rocket

    Exhaust { x: -70; age: rocket.age; size: 28 }
    Part {
        PlateShape { at: "-56,0,0"; outline: [[-22,-46],[-4,-44],[24,0],[-4,44],[-22,46],[-12,0]]; size: "0,0,12"; smooth: false; round: 4; color: Look.primary }
        TurnedShape { turn: "0,0,-90"; smooth: false; profile: [[1,78],[14,74],[26,62],[34,44],[37,20],[37,-20],[30,-62],[1,-66]]; color: "#fff1df" }
        TurnedShape { turn: "0,0,-90"; smooth: false; profile: [[1,80],[15,76],[27,64],[35,46],[37,37],[34,36]]; color: Look.bad; outlined: false }
        TurnedShape { turn: "0,0,-90"; profile: [[38,-24],[39,-30],[37,-42]]; color: Look.bad; outlined: false }
        SpotShape { at: "18,3,39"; reach: 13; color: "white"; glow: 0.6 }
        SpotShape { at: "23,2,42"; reach: 7; color: Look.ink }
        BoxShape { at: "20,17,38"; size: "36,10,14"; turn: "0,0,-20"; round: 4; color: Look.bad; twin: true; outlined: false }
        TubeShape { path: [[2,-21,33],[16,-15,37],[28,-20,31]]; radii: [3]; color: Look.ink; twin: true; outlined: false }
    }
}
