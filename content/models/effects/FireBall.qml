import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A fireball with a trail of flames.
Toy {
    id: ball

    Part {
        scale: Qt.vector3d(1 + 0.12 * Math.sin(ball.age * 31), 1 + 0.06 * Math.sin(ball.age * 23), 1)
        TurnedShape { turn: "0,0,90"; smooth: false; profile: [[1,84],[8,60],[22,36],[34,14],[38,-4],[33,-22],[20,-36],[1,-42]]; color: "#ff5a1f"; glow: 0.7 }
        TubeShape { path: [[-56,36,0],[-10,22,0]]; radii: [2,13]; color: "#ff5a1f"; glow: 0.7 }
        TubeShape { path: [[-52,-36,0],[-10,-22,0]]; radii: [2,13]; color: "#ff5a1f"; glow: 0.7 }
        BallShape { at: "6,0,26"; size: "50,50,30"; color: "#ffc21f"; glow: 0.9; twin: true; outlined: false }
        SpotShape { at: "11,0,42"; reach: 13; color: "#fff6c8"; glow: 1 }
    }
    Node {
        x: -40
        PuffSource { rate: 26; life: 0.4; size: 20; area: "10,18,10"; spread: "30,30,10"; weight: -160; color: "#ff9a2b"; glow: 1 }
    }
}
