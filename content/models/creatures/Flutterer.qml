import QtQuick
import Orvanta
import Orvanta.Models

// A bumblebee that carries a tray, on which runners can jump to get higher.
WindUp {
    id: flutterer
    readonly property real beat: Math.sin(flutterer.age * 34)

    key: Qt.vector3d(-48, 44, 0)
    Part {
        y: 4 * Math.sin(flutterer.age * 4)
        BallShape { at: "0,44,0"; size: "92,62,66"; color: "#ffd23f" }
        TurnedShape { at: "-10,44,0"; turn: "0,0,-90"; profile: [[31,10],[34,0],[31,-10]]; color: "#5a3a1e"; outlined: false }
        TurnedShape { at: "-32,44,0"; turn: "0,0,-90"; profile: [[20,7],[25,0],[18,-7]]; color: "#5a3a1e"; outlined: false }
        BoxShape { at: "0,76,0"; size: "16,16,16"; round: 4; color: "#5a3a1e" }
        TurnedShape { at: "0,84,0"; smooth: false; profile: [[1,8],[46,9],[50,14],[52,10],[46,0],[1,0]]; color: "#8fd7ff" }
        TubeShape { path: [[38,62,10],[54,80,16],[62,82,18]]; radii: [3,3,6]; color: "#5a3a1e"; twin: true }
    }
    Eyes { x: 38; y: 50; apart: 14; size: 11; closed: flutterer.blinks }
    component Wing: Part {
        PlateShape { at: "0,0,0"; turn: "90,0,0"; outline: [[-14,0],[14,0],[26,34],[8,58],[-18,52],[-26,28]]; size: "0,0,4"; round: 2; color: "#f2fbff"; glow: 0.5 }
    }
    Wing { y: 62; z: 26; eulerRotation.x: 30 * flutterer.beat - 10 }
    Wing { y: 62; z: -26; eulerRotation: Qt.vector3d(-30 * flutterer.beat + 10, 180, 0) }
}
