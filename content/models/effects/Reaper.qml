import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A flying skull in a hood, which kills runners with one touch.
Toy {
    id: reaper
    readonly property real flutter: Math.sin(reaper.age * 16)

    Part {
        eulerRotation.z: 6 * reaper.flutter
        TurnedShape { at: "-14,4,0"; turn: "0,0,82"; smooth: false; profile: [[1,70],[12,46],[26,26],[36,8],[37,-4],[30,-20],[1,-30]]; color: "#5a1f73" }
        TubeShape { path: [[-64,-30,0],[-10,-16,0]]; radii: [2,24]; color: "#5a1f73" }
    }
    Part {
        BallShape { at: "8,6,0"; size: "64,60,84"; color: "#fff4dc" }
        BoxShape { at: "16,-23,0"; size: "38,22,58"; round: 8; color: "#fff4dc" }
        SpotShape { at: "2,5,43"; reach: 12; color: Look.ink }
        SpotShape { at: "26,5,39"; reach: 10; color: Look.ink }
        SpotShape { at: "4,4,46"; reach: 4; color: "#ff2a3d"; glow: 1 }
        SpotShape { at: "28,4,41"; reach: 4; color: "#ff2a3d"; glow: 1 }
        BoxShape { at: "10,-24,28"; size: "4,16,6"; round: 1; color: Look.ink; twin: true; outlined: false }
        BoxShape { at: "22,-24,28"; size: "4,16,6"; round: 1; color: Look.ink; twin: true; outlined: false }
    }
    Node {
        x: -50
        PuffSource { rate: 22; life: 0.5; size: 22; area: "10,20,10"; spread: "20,30,10"; color: "#a64dd6"; glow: 0.8 }
    }
}
