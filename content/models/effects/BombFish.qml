import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A round bomb with fins and a lit fuse. It wobbles faster while it flies at its target.
Toy {
    id: fish
    property real flies: 0  // 1 while the bomb flies at its target
    readonly property real breath: 0.05 * Math.sin(fish.age * (flies ? 18 : 4))

    Exhaust { visible: fish.flies; x: -44; age: fish.age; size: 22 }
    Part {
        scale: Qt.vector3d(1 + fish.breath, 1 - fish.breath, 1)
        BallShape { size: "92,80,80"; color: "#3b3f78" }
        BallShape { at: "6,-12,4"; size: "72,54,78"; color: "#8f97e0"; outlined: false }
        SpotShape { at: "22,12,34"; reach: 14; color: "white"; glow: 0.6 }
        SpotShape { at: "26,11,37"; reach: 7; color: Look.ink }
        BoxShape { at: "20,27,32"; size: "34,8,10"; turn: "0,0,-20"; round: 3; color: Look.ink; twin: true; outlined: false }
        BallShape { at: "46,-8,0"; size: "14,18,28"; color: Look.bad }
        TubeShape { path: [[-4,38,0],[-8,54,0],[-20,62,0]]; radii: [6]; color: Look.dust }
    }
    Part {
        position: "-22,64,0"
        scale: Qt.vector3d(1, 1, 1).times(1 + 0.35 * Math.sin(fish.age * 23))
        StarShape { points: 6; reach: 20; waist: 0.5; color: Look.gold; glow: 1 }
    }
    Part {
        x: -42
        eulerRotation.y: 30 * Math.sin(fish.age * (fish.flies ? 24 : 5))
        PlateShape { at: "-16,0,0"; outline: [[14,-8],[14,8],[-16,28],[-8,0],[-16,-28]]; size: "0,0,10"; round: 3; smooth: false; color: Look.bad }
    }
}
