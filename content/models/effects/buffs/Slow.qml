import QtQuick
import QtQuick3D
import Orvanta

// A snail sets the pace.
Toy {
    id: slow
    readonly property real creep: Math.sin(slow.age * 3)

    Part {
        position: Qt.vector3d(6 * slow.creep, 30, 0)
        scale: Qt.vector3d(1 + 0.08 * slow.creep, 1, 1)
        BoxShape { at: "2,-14,0"; size: "88,16,26"; round: 8; color: "#8fd0ff" }
        TubeShape { path: [[34,-12,0],[44,4,0],[44,16,0]]; radii: [9,9,10]; color: "#8fd0ff" }
        TubeShape { path: [[44,16,5],[50,32,8]]; radii: [3,4]; color: "#8fd0ff"; twin: true }
        BallShape { at: "-8,10,0"; size: "52,50,36"; color: Look.secondary }
        TubeShape { path: [[6,10,18],[-2,24,18],[-19,18,18],[-19,2,18],[-6,0,19],[-4,10,20]]; radii: [4]; color: "#d6ecff"; glow: 0.6; twin: true; outlined: false }
    }
}
