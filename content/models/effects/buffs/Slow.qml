import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A snail at the feet of a runner who is slowed down.
Toy {
    id: slow
    readonly property real creep: Math.sin(slow.age * 3)

    Part {
        position: Qt.vector3d(6 * slow.creep, 30, 0)
        scale: Qt.vector3d(1 + 0.08 * slow.creep, 1, 1)
        BoxShape { at: "2,-14,0"; size: "88,16,26"; round: 8; color: "#8fd0ff" }
        TubeShape { path: [[38,-12,0],[44,14,0]]; radii: [9]; color: "#8fd0ff" }
        TubeShape { path: [[44,16,5],[50,32,8]]; radii: [3,4]; color: "#8fd0ff"; twin: true }
        BallShape { at: "-8,10,0"; size: "52,50,36"; color: Look.secondary }
        SpotShape { at: "-8,10,17"; reach: 17; color: "#d6ecff"; glow: 0.6 }
        SpotShape { at: "-6,9,19"; reach: 11; color: Look.secondary }
        SpotShape { at: "-8,10,21"; reach: 5; color: "#d6ecff"; glow: 0.6 }
    }
}
