import QtQuick
import QtQuick3D
import Orvanta

// A ball of fire that pulls its flames behind it.
Toy {
    id: ball

    Part {
        scale: Qt.vector3d(1 + 0.12 * Math.sin(ball.age * 31), 1 + 0.06 * Math.sin(ball.age * 23), 1)
        TurnedShape { turn: "0,0,90"; profile: [[1,84],[7,62],[22,36],[36,10],[38,-8],[26,-30],[1,-40]]; color: "#ff5a1f"; glow: 0.7 }
        TubeShape { path: [[-8,26,0],[-34,36,0],[-58,34,0]]; radii: [13,9,2]; color: "#ff5a1f"; glow: 0.7 }
        TubeShape { path: [[-8,-26,0],[-34,-36,0],[-52,-32,0]]; radii: [13,9,2]; color: "#ff5a1f"; glow: 0.7 }
        BallShape { at: "6,0,26"; size: "50,50,30"; color: "#ffc21f"; glow: 0.9; twin: true; outlined: false }
        BallShape { at: "11,0,38"; size: "26,26,14"; color: "#fff6c8"; glow: 1; twin: true; outlined: false }
    }
    Node {
        x: -40
        PuffSource { rate: 26; life: 0.4; size: 20; area: "10,18,10"; spread: "30,30,10"; weight: -160; color: "#ff9a2b"; glow: 1 }
    }
}
