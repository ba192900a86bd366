import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A bathtub with a rubber duck.
Furniture {
    id: tub
    Part {
        TurnedShape { profile: [[78, 74], [94, 76], [98, 66], [90, 54], [80, 14], [60, 8], [1, 8]]; color: Look.panel }
        BallShape { at: "-56,8,46"; size: "26,22,26"; color: Look.gold; twin: true }
        BallShape { at: "56,8,46"; size: "26,22,26"; color: Look.gold; twin: true }
    }
    Part {
        y: 58 + 2 * Math.sin(tub.age * 2)
        outlined: false
        TurnedShape { profile: [[1, 2], [82, 0]]; color: "#8fe0ff"; glow: 0.3 }
        BallShape { at: "-40,4,44"; size: "44,28,40"; color: Look.panel }
        BallShape { at: "-6,4,58"; size: "36,24,30"; color: Look.panel }
        BallShape { at: "50,4,34"; size: "40,26,36"; color: Look.panel }
    }
    Part {  // the rubber duck
        position: "34,70,54"
        eulerRotation: Qt.vector3d(0, 30 * Math.sin(tub.age * 0.6), 8 * Math.sin(tub.age * 2.2))
        BallShape { size: "34,26,26"; color: Look.gold }
        BallShape { at: "10,20,0"; size: "22,22,20"; color: Look.gold }
        BallShape { at: "24,18,0"; size: "14,8,12"; color: Look.primary; outlined: false }
    }
    Node {
        y: 80
        PuffSource { on: tub.isUsed; rate: 5; life: 2; size: 13; area: "60,6,40"; speed: "0,60,0"; spread: "16,14,10"; color: Look.panel }
    }
}
