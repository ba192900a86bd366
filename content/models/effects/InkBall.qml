import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A flying ink blot. It covers the screen of the player whom it hits.
Toy {
    id: ink

    Part {
        scale: Qt.vector3d(1 + 0.1 * Math.sin(ink.age * 17), 1 - 0.1 * Math.sin(ink.age * 17), 1)
        TurnedShape { turn: "0,0,90"; smooth: false; profile: [[1,62],[6,46],[18,29],[30,12],[36,-4],[33,-20],[20,-34],[1,-40]]; color: "#4330a8" }
        BallShape { at: "-50,22,0"; size: "20,17,17"; color: "#4330a8" }
        BallShape { at: "-44,-27,0"; size: "15,13,13"; color: "#4330a8" }
        BallShape { at: "-78,2,0"; size: "14,11,11"; color: "#4330a8" }
        SpotShape { at: "12,15,29"; reach: 8; color: "#c3b6ff"; glow: 1 }
    }
    Node {
        x: -50
        PuffSource { rate: 20; life: 0.5; size: 16; area: "6,16,6"; spread: "30,30,10"; weight: 300; color: "#4330a8"; glow: 0.5 }
    }
}
