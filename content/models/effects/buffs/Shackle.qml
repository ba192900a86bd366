import QtQuick
import Orvanta

// The cord of a bola around a runner's legs, with its balls.
Toy {
    id: shackle
    readonly property real swing: Math.sin(shackle.age * 9)

    component Ball: Part {
        property real side: 1
        position: Qt.vector3d(36 * side, 40, 14)
        eulerRotation.z: side * (20 + 14 * shackle.swing)
        TubeShape { path: [[0,0,0],[0,-20,0]]; radii: [4]; color: Look.dust }
        BallShape { at: "0,-28,0"; size: "28,28,28"; color: Look.primary }
    }

    Part {
        TurnedShape { at: "0,42,0"; turn: "0,0,7"; smooth: false; profile: [[34,6],[41,0],[34,-6]]; color: Look.dust }
        TurnedShape { at: "0,27,0"; turn: "0,0,-7"; smooth: false; profile: [[34,6],[41,0],[34,-6]]; color: Look.dust }
    }
    Ball {}
    Ball { side: -1 }
}
