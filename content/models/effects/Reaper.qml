import QtQuick
import QtQuick3D
import Orvanta

// A skull in a hood. One touch is enough.
Toy {
    id: reaper
    readonly property real flutter: Math.sin(reaper.age * 16)

    Part {
        eulerRotation.z: 6 * reaper.flutter
        TubeShape { path: [[-6,14,0],[-44,24,0],[-78,14,0]]; radii: [28,17,2]; color: "#5a1f73" }
        TubeShape { path: [[-6,-12,0],[-40,-20,0],[-64,-30,0]]; radii: [26,15,2]; color: "#5a1f73" }
        BallShape { at: "-15,2,0"; size: "72,86,72"; color: "#5a1f73" }
    }
    Part {
        BallShape { at: "8,6,0"; size: "64,60,84"; color: "#fff4dc" }
        BoxShape { at: "16,-23,0"; size: "38,22,58"; round: 8; color: "#fff4dc" }
        BallShape { at: "2,5,38"; size: "21,25,16"; color: Look.ink; twin: true; outlined: false }
        BallShape { at: "26,5,33"; size: "16,23,18"; color: Look.ink; twin: true; outlined: false }
        BallShape { at: "4,4,46"; size: "9,9,6"; color: "#ff2a3d"; glow: 1; twin: true; outlined: false }
        BallShape { at: "28,4,41"; size: "8,9,6"; color: "#ff2a3d"; glow: 1; twin: true; outlined: false }
        BoxShape { at: "10,-24,28"; size: "4,16,6"; round: 1; color: Look.ink; twin: true; outlined: false }
        BoxShape { at: "22,-24,28"; size: "4,16,6"; round: 1; color: Look.ink; twin: true; outlined: false }
    }
    Node {
        x: -50
        PuffSource { rate: 22; life: 0.5; size: 22; area: "10,20,10"; spread: "20,30,10"; color: "#a64dd6"; glow: 0.8 }
    }
}
