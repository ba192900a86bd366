import QtQuick
import QtQuick3D
import Orvanta

// A blot in flight. Who is hit sees nothing but ink.
Toy {
    id: ink

    Part {
        scale: Qt.vector3d(1 + 0.1 * Math.sin(ink.age * 17), 1 - 0.1 * Math.sin(ink.age * 17), 1)
        TurnedShape { turn: "0,0,90"; profile: [[1,62],[6,46],[20,28],[35,8],[36,-10],[24,-32],[1,-40]]; color: "#4330a8" }
        BallShape { at: "-50,22,0"; size: "20,17,17"; color: "#4330a8" }
        BallShape { at: "-44,-27,0"; size: "15,13,13"; color: "#4330a8" }
        BallShape { at: "-78,2,0"; size: "14,11,11"; color: "#4330a8" }
        BallShape { at: "12,15,27"; size: "20,13,10"; turn: "0,0,-30"; color: "#c3b6ff"; glow: 1; twin: true; outlined: false }
    }
    Node {
        x: -50
        PuffSource { rate: 20; life: 0.5; size: 16; area: "6,16,6"; spread: "30,30,10"; weight: 300; color: "#4330a8"; glow: 0.5 }
    }
}
