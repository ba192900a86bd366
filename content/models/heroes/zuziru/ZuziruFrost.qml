import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Zuziru's skin "Frost", with ice crystals for a flame.
Zuziru {
    id: frost

    coat: "#2f6fd6"
    hood: "#55bdf7"
    face: "#ffffff"
    collar: "#ffffff"
    material.shine: 0.7

    component Crystal: TurnedShape {
        property real tall: 60
        smooth: false
        profile: [[1,tall],[13,tall * 0.68],[16,6],[10,-10],[1,-11]]
        color: "#bff0ff"; glow: 0.35
    }

    flame: Part {
        Crystal { tall: 88; turn: "0,0,-4" }
        Crystal { at: "-20,-6,8"; turn: "14,0,32"; tall: 62; color: "#6cc4ff" }
        Crystal { at: "18,-4,-6"; turn: "-10,0,-30"; tall: 52; color: "#6cc4ff" }
        Crystal { at: "4,-8,22"; turn: "34,0,-8"; tall: 44; color: "#ffffff" }
        PuffSource { rate: 9; life: 0.9; size: 11; area: "34,20,30"; speed: "-20,10,0"; spread: "20,14,0"; weight: 70; color: "#ffffff"; glow: 1 }
    }
    torso.data: [
        TurnedShape { at: "26,54,16"; turn: "180,0,0"; smooth: false; profile: [[1,24],[7,0]]; color: "#ffffff"; twin: true },
        TurnedShape { at: "8,54,27"; turn: "180,0,0"; smooth: false; profile: [[1,32],[8,0]]; color: "#ffffff"; twin: true },
        TurnedShape { at: "-12,54,24"; turn: "180,0,0"; smooth: false; profile: [[1,22],[7,0]]; color: "#ffffff"; twin: true }
    ]
}
