import QtQuick
import Orvanta
import Orvanta.Models

// Dudad's skin "Captain Pegleg": a pirate with a wooden leg.
Dudad {
    id: pegleg

    coat: "#e0344a"
    wing: "#2c4fa8"

    legNear.visible: false
    Part {
        position: "-4,42,14"
        eulerRotation.z: pegleg.motion.legNear
        TurnedShape { smooth: false; profile: [[1,6],[14,3],[15,-8],[6,-16],[5,-41],[1,-42]]; color: "#b5703c" }
    }
    crest: null
    head.data: [
        BoxShape { at: "30,21,20"; size: "13,25,24"; round: 5; color: "#2c3f86"; outlined: false },
        BoxShape { at: "2,38,0"; turn: "0,0,8"; size: "64,14,64"; round: 7; color: "#2c3f86" },
        PlateShape { at: "2,50,0"; turn: "0,0,8"; size: "0,0,22"; outline: [[-52,-10],[52,-10],[48,10],[24,26],[0,34],[-24,26],[-48,10]]; round: 6; color: "#2c3f86" },
        PlateShape { at: "2,50,0"; turn: "0,0,8"; size: "0,0,28"; outline: [[-54,-12],[54,-12],[54,-3],[-54,-3]]; smooth: false; round: 3; color: Look.gold },
        SpotShape { at: "0,64,12"; reach: 9; color: "#ffffff" },
        Loose {
            on: pegleg
            position: "-32,56,0"
            swing: 0.6
            PlateShape { size: "0,0,8"; outline: [[4,-4],[6,10],[-14,30],[-44,34],[-34,14],[-14,0]]; round: 3; color: "#ffffff" }
        }
    ]
}
