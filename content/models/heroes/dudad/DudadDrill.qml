import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Dudad's skin "Power Drill": his beak is a drill.
Dudad {
    id: drill

    coat: "#ff8a1f"
    belly: "#ffe9c4"
    beak: "#c9d8ef"
    wing: "#3a4f7a"
    leg: "#5f7fae"
    material.shine: 0.6

    crest: Part {  // two exhaust pipes instead of feathers
        TubeShape { path: [[6,-12,10],[0,8,12],[-12,24,14]]; radii: [8,8,9]; color: "#5f7fae"; twin: true }
        Node {
            position: "-14,28,0"
            PuffSource { on: drill.act.clip !== "Idle"; rate: 9; life: 0.5; size: 16; area: "2,2,14"; speed: "-70,50,0"; spread: "10,10,4"; color: Look.dust }
        }
    }
    head.data: [
        TurnedShape { at: "32,0,0"; turn: "0,0,-96"; smooth: false; profile: [[12,12],[18,11],[19,0],[16,-8],[1,-9]]; color: "#3a4f7a" },
        BoxShape { at: "0,35,0"; turn: "0,0,10"; size: "58,9,56"; round: 4; color: "#3a4f7a" },
        BallShape { at: "22,40,13"; size: "20,22,24"; color: "#8fe6ff"; twin: true },
        Node {
            position: "42,-1,0"
            eulerRotation.z: -96
            Part {
                eulerRotation.y: -700 * drill.age
                TurnedShape { smooth: false; profile: [[1,78],[15,6],[15,0],[1,-1]]; color: "#c9d8ef" }
                TubeShape {
                    path: Array.from({ length: 13 }, (_, i) => [(16 - i * 1.2) * Math.cos(i * 1.2), 5 + i * 5.4, (16 - i * 1.2) * Math.sin(i * 1.2)])
                    radii: [5,2]; color: "#5f7fae"
                }
            }
        }
    ]
}
