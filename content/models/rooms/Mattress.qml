import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A mattress for a nap.
Furniture {
    id: bed
    Part {
        BoxShape { at: "0,20,0"; size: "250,30,130"; round: 14; color: Look.panel }
        BoxShape { at: "30,24,0"; size: "170,30,136"; round: 14; color: Look.reru }
        BoxShape { at: "-92,42,0"; size: "54,24,96"; round: 12; color: "#ffe9c9" }
    }
    Node {
        position: "-100,110,20"
        PuffSource { on: bed.isUsed; rate: 0.9; life: 2.4; size: 20; area: "10,4,4"; speed: "-14,46,0"; spread: "8,6,4"; color: Look.panel }
    }
}
