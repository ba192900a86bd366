import QtQuick
import QtQuick3D
import Orvanta

// The hare boils over: steam from heel to ear, and stripes of speed.
Toy {
    id: steam

    component Stripe: Part {
        property real start
        readonly property real way: (steam.age * 3 + start) % 1
        x: -50 - 130 * way
        scale: Qt.vector3d(Math.sin(Math.PI * way) + 0.01, 1, 1)
        TubeShape { path: [[44,0,0],[0,0,0],[-60,0,0]]; radii: [2,6,1]; color: "#fff0b8"; glow: 1; outlined: false }
    }

    Stripe { y: 40; start: 0 }
    Stripe { y: 96; start: 0.4 }
    Stripe { y: 150; start: 0.75 }
    Node {
        position: "-26,16,0"
        PuffSource { rate: 34; life: 0.55; size: 44; area: "10,10,14"; speed: "-160,40,0"; spread: "60,40,20"; drag: 0.9; weight: -60; color: "#ffffff"; glow: 0.5 }
    }
    Node {
        position: "-22,120,0"
        PuffSource { burst: 8; rate: 22; life: 0.6; size: 34; area: "8,20,14"; speed: "-130,110,0"; spread: "50,40,20"; drag: 0.9; weight: -60; color: "#ffffff"; glow: 0.5 }
    }
}
