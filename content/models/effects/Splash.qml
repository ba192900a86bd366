import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Ink everywhere.
Toy {
    id: splash

    Pop {
        age: splash.age
        lasts: 0.6
        holds: 0.5
        BallShape { size: "84,76,50"; color: "#4330a8" }
        TubeShape { path: [[0,0,0],[40,34,0],[62,60,0]]; radii: [18,9,13]; color: "#4330a8" }
        TubeShape { path: [[0,0,0],[-44,24,0],[-76,38,0]]; radii: [18,8,12]; color: "#4330a8" }
        TubeShape { path: [[0,0,0],[48,-22,0],[78,-26,0]]; radii: [18,8,11]; color: "#4330a8" }
        TubeShape { path: [[0,0,0],[-30,-38,0],[-46,-64,0]]; radii: [18,9,12]; color: "#4330a8" }
        TubeShape { path: [[0,0,0],[-12,46,0],[-16,78,0]]; radii: [18,7,10]; color: "#4330a8" }
        BallShape { at: "-12,16,24"; size: "24,12,8"; turn: "0,0,24"; color: "#c3b6ff"; glow: 1; twin: true; outlined: false }
    }
    Node {
        PuffSource { burst: 16; life: 0.7; size: 20; area: "20,20,10"; speed: "0,160,0"; spread: "380,300,40"; weight: 900; drag: 0.6; color: "#4330a8"; glow: 0.5 }
    }
}
