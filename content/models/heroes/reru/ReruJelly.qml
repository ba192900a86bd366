import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Reru's skin "Moon Jelly": a glowing jellyfish for a cap.
Reru {
    id: jelly

    readonly property real pulse: Math.sin(age * 3)

    skin: "#d9d2ff"
    boot: "#7a63e8"
    material.shine: 0.7

    component Petal: RingShape { turn: "0,0,0"; reach: 15; thick: 5; color: "#ff7fd0"; glow: 0.8; outlined: false }
    component Arms: Loose {
        id: arms
        property real start
        on: jelly
        swing: -0.5
        rest: 12 * Math.sin(jelly.age * 3 + start)
        wind: 0
        TubeShape { path: [[0,2,0],[-8,-18,0],[3,-38,0],[-6,-60,0]]; radii: [8,7,6,3]; color: "#ff9fe0"; glow: 0.5 }
        TubeShape { path: [[-30,2,0],[-24,-14,0],[-34,-32,0],[-28,-46,0]]; radii: [7,6,5,3]; color: "#b79bff"; glow: 0.5 }
    }

    cap: Part {
        scale: Qt.vector3d(1 + 0.05 * jelly.pulse, 1 - 0.08 * jelly.pulse, 1 + 0.05 * jelly.pulse)
        TurnedShape { profile: [[1,62],[30,58],[56,40],[70,14],[74,-4],[66,-12],[30,-6],[1,-4]]; color: "#8f7bff"; glow: 0.45 }
        TurnedShape { profile: [[73,6],[79,-4],[73,-13],[66,-12],[66,4],[73,6]]; smooth: false; color: "#ff9fe0"; glow: 0.7 }
        Petal { at: "38,48,0"; turn: "0,0,-34" }
        Petal { at: "-38,48,0"; turn: "0,0,34" }
        Petal { at: "0,46,40"; turn: "38,0,0" }
        Petal { at: "0,46,-40"; turn: "-38,0,0" }
        Arms { position: "-26,-8,50" }
        Arms { position: "-34,-8,-44"; start: 2 }
        Node {
            y: 10
            PuffSource { rate: 5; life: 1.2; size: 9; area: "70,20,60"; speed: "-10,20,0"; spread: "10,10,0"; weight: -50; color: "#d9f6ff"; glow: 1 }
        }
    }
}
