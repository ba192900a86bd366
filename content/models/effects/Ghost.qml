import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The ghost that rises from a runner who has died.
Toy {
    id: ghost
    readonly property real progress: Math.min(ghost.age / 1.1, 1)

    Pop {
        age: ghost.age
        lasts: 0.4
        y: 80
        StarShape { points: 9; reach: 110; waist: 0.6; color: Look.bad; glow: 0.8 }
    }
    Part {
        visible: ghost.progress < 1
        position: Qt.vector3d(18 * Math.sin(ghost.age * 9), 80 + 190 * ghost.progress, 30)
        scale: Qt.vector3d(1, 1, 1).times(1.01 - Math.pow(ghost.progress, 4))
        TurnedShape { smooth: false; profile: [[1,48],[14,45],[26,34],[32,16],[30,-14],[36,-34],[20,-28],[1,-30]]; color: "#f4f0ff"; glow: 0.5 }
        SpotShape { at: "-9,16,30"; reach: 7; color: Look.ink }
        SpotShape { at: "12,16,29"; reach: 7; color: Look.ink }
        SpotShape { at: "2,-3,32"; reach: 6; color: Look.ink }
    }
    Node {
        y: 70
        PuffSource { burst: 14; life: 0.8; size: 38; area: "30,50,20"; speed: "0,40,0"; spread: "240,200,30"; drag: 0.97; color: "#ff9aa0" }
    }
}
