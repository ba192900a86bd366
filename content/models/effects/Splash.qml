import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Ink that splashes up.
Toy {
    id: splash
    property color tint: "#4330a8"
    property color shine: "#c3b6ff"

    Pop {
        age: splash.age
        lasts: 0.6
        holds: 0.5
        TurnedShape { turn: "90,0,0"; smooth: false; profile: [[1,22],[34,15],[43,0],[34,-15],[1,-22]]; color: splash.tint }
        TubeShape { path: [[62,60,0],[0,0,0]]; radii: [13,10]; color: splash.tint }
        TubeShape { path: [[-72,38,0],[0,0,0]]; radii: [11,9]; color: splash.tint }
        TubeShape { path: [[76,-24,0],[0,0,0]]; radii: [11,9]; color: splash.tint }
        TubeShape { path: [[-44,-62,0],[0,0,0]]; radii: [12,9]; color: splash.tint }
        TubeShape { path: [[-10,78,0],[0,0,0]]; radii: [10,8]; color: splash.tint }
        SpotShape { at: "-12,16,25"; reach: 9; color: splash.shine; glow: 1 }
    }
    Node {
        PuffSource { burst: 16; life: 0.7; size: 20; area: "20,20,10"; speed: "0,160,0"; spread: "380,300,40"; weight: 900; drag: 0.6; color: splash.tint; glow: 0.5 }
    }
}
