import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Dozavi's skin "Golden Fleece", with shining golden wool.
Dozavi {
    id: fleece

    coat: "#ffc21a"
    horn: "#ffffff"
    face: "#8a4b2f"
    boot: "#6b3424"

    component Curl: TuftShape { reach: 21; color: fleece.coat; glow: 0.2; twin: true }

    torso.data: [
        Curl { at: "14,112,20" },
        Curl { at: "-20,112,20" },
        Curl { at: "-46,92,18" },
        Curl { at: "-50,60,18" },
        Curl { at: "-26,86,40" },
        Curl { at: "-18,54,42" },
        Curl { at: "12,98,38" }
    ]
    Loose {
        on: fleece
        position: "50,38,0"
        swing: -0.5
        BoxShape { at: "0,4,0"; size: "10,12,50"; round: 5; color: "#e8354a" }
        TurnedShape { at: "6,-18,0"; smooth: false; profile: [[2,16],[10,12],[13,0],[18,-10],[1,-11]]; color: Look.gold; glow: 0.3 }
    }
    Node {
        y: 76
        PuffSource { rate: 7; life: 0.7; size: 9; area: "56,50,50"; spread: "20,20,0"; weight: -60; color: "#fff3b0"; glow: 1 }
    }
}
