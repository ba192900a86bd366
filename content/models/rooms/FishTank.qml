import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A fish tank. The fish stay in the middle while a runner looks at them.
Furniture {
    id: tank
    component Fish: Part {
        id: fish
        property real phase
        property color color
        readonly property real relativeX: tank.isUsed ? 0.3 * Math.sin(tank.age * 2 + phase) : Math.sin(tank.age * 0.7 + phase)
        x: 62 * relativeX
        y: 120 + 16 * Math.sin(tank.age * 0.9 + 2 * phase)
        z: 12 + 6 * phase
        eulerRotation.y: Math.cos(tank.age * 0.7 + phase) > 0 ? 0 : 180
        outlined: false
        BallShape { size: "34,24,12"; color: fish.color; glow: 0.3 }
        PlateShape { at: "-20,0,0"; outline: [[4, 0], [-12, 12], [-12, -12]]; size: "1,1,4"; smooth: false; color: fish.color; glow: 0.3 }
        BallShape { at: "9,4,0"; size: "6,6,14"; color: Look.ink }
    }
    Part {
        BoxShape { at: "0,32,0"; size: "210,64,80"; round: 8; color: "#9a6240" }
        BoxShape { at: "0,118,-18"; size: "200,108,30"; round: 4; color: "#49c6ee" }
        BoxShape { at: "0,176,0"; size: "214,14,84"; round: 5; color: Look.panel }
        BoxShape { at: "0,68,0"; size: "214,12,84"; round: 5; color: Look.panel }
        BallShape { at: "-60,82,10"; size: "60,24,40"; color: "#ffe0a8"; outlined: false }
        BallShape { at: "30,80,10"; size: "110,20,40"; color: "#ffe0a8"; outlined: false }
        TubeShape { path: [[70, 80, 8], [62, 104, 8], [74, 130, 8]]; radii: [7, 6, 3]; color: "#22b56b"; outlined: false }
    }
    Fish { phase: 0; color: Look.primary }
    Fish { phase: 2.1; color: Look.gold }
    Node {
        position: "-70,90,20"
        PuffSource { rate: 1.6; life: 1.1; size: 8; area: "4,2,4"; speed: "0,70,0"; spread: "4,6,0"; color: Look.panel }
    }
}
