import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Ravazo's skin "Deep Sea": a diver with a brass helmet, and with the glowing lure of an anglerfish for a
// lamp.
Ravazo {
    id: diver

    readonly property color brass: "#f0a83c"

    cloak: "#e8603a"
    dark: "#0f4a6b"
    light: "#a8fff0"
    shoe: "#7a5a3a"
    bow: brass
    material.shine: 0.7

    head.data: [
        BallShape { at: "0,30,0"; size: "84,80,80"; color: diver.brass },
        TurnedShape { at: "34,28,0"; turn: "0,0,-90"; smooth: false; profile: [[22,12],[31,10],[33,0],[28,-10],[1,-10]]; color: diver.brass },
        TurnedShape { at: "40,28,0"; turn: "0,0,-90"; smooth: false; profile: [[1,3],[23,0]]; color: diver.dark; outlined: false },
        BallShape { at: "43,30,11"; size: "7,19,12"; color: diver.light; glow: 1; twin: true; outlined: false },
        TurnedShape { at: "-4,30,36"; turn: "90,0,0"; smooth: false; profile: [[1,5],[13,5],[19,7],[21,0],[19,-6]]; color: "#2f8fb5"; twin: true }
    ]
    lamp: Part {
        TubeShape { path: [[0,-4,0],[-4,22,0],[8,44,0],[34,52,0],[54,42,0],[58,28,0]]; radii: [7,6,5,4,4,3]; color: "#2f8fb5" }
        BallShape { at: "58,12,0"; size: "32,32,32"; color: diver.light; glow: 1 }
    }
    Part {
        position: "-34,52,0"
        BoxShape { size: "24,52,24"; at: "0,0,13"; round: 11; color: diver.brass; twin: true }
        Node {
            position: "10,60,0"
            PuffSource { rate: 7; life: 1.1; size: 13; area: "8,4,20"; speed: "-20,50,0"; spread: "14,10,4"; weight: -60; color: "#d9f6ff"; glow: 0.6 }
        }
    }
}
