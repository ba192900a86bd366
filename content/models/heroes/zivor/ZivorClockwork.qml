import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Zivor's skin "Clockwork": a brass toy with coil springs and a turning key.
Zivor {
    id: clockwork

    readonly property color brass: "#f0b23c"

    coat: "#e9f3f2"
    belly: brass
    shirt: "#33b3a6"
    trousers: brass
    scarf: "#d8483f"
    shoe: "#33b3a6"
    material.shine: 0.8

    component Coil: RingShape { turn: "0,0,10"; reach: 13; thick: 4; color: "#ffffff" }

    footNear.data: [ Coil { at: "0,8,0" }, Coil { at: "0,-4,0" }, Coil { at: "0,-16,0" } ]
    footFar.data: [ Coil { at: "0,8,0" }, Coil { at: "0,-4,0" }, Coil { at: "0,-16,0" } ]
    torso.data: [
        RingShape { at: "0,82,0"; turn: "0,0,0"; reach: 23; thick: 6; color: clockwork.brass },
        SpotShape { at: "14,112,20"; reach: 4; color: clockwork.brass },
        SpotShape { at: "-12,112,20"; reach: 4; color: clockwork.brass }
    ]
    Node {  // the key, which turns by itself
        position: "-26,104,0"
        Part {
            eulerRotation.x: clockwork.age * 200
            BoxShape { at: "-12,0,0"; size: "34,9,9"; round: 4; color: clockwork.brass }
            RingShape { at: "-32,22,0"; reach: 15; thick: 8; color: clockwork.brass }
            RingShape { at: "-32,-22,0"; reach: 15; thick: 8; color: clockwork.brass }
        }
    }
}
