import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The burst of a slime shield.
Toy {
    id: burst

    Pop {
        age: burst.age
        lasts: 0.6
        holds: 0.6
        scale: Qt.vector3d(1.3, 1, 1).times(Math.max(grown - shrunk, 0.01))
        StarShape { points: 9; reach: 152; waist: 0.62; size: "0,0,26"; smooth: true; color: "#6fc41c" }
        StarShape { at: "0,0,16"; turn: "0,0,18"; points: 8; reach: 100; waist: 0.66; size: "0,0,10"; smooth: true; color: "#9be82f"; glow: 0.4; twin: true; outlined: false }
        SpotShape { at: "-30,36,22"; reach: 16; color: "#f0ffc4"; glow: 1 }
    }
    Node {
        PuffSource { burst: 18; life: 0.7; size: 26; area: "80,60,20"; speed: "0,140,0"; spread: "460,300,40"; weight: 900; drag: 0.7; color: "#9be82f"; glow: 0.4 }
    }
}
