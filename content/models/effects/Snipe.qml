import QtQuick
import Orvanta
import Orvanta.Models

// Cross hairs that close in on the target of a sure shot. The outer ring shows how far the shot reaches.
Toy {
    id: sight
    readonly property real closed: Math.min(sight.age / 1.1, 1)
    readonly property real beat: closed < 1 ? 0 : 0.12 * Math.sin(sight.age * 40)

    component Tick: PlateShape {
        outline: [[-9,26],[0,-26],[9,26]]
        size: "0,0,10"
        smooth: false
        round: 1
        color: Look.bad
        glow: 0.8
        twin: true
    }

    Part {
        z: 60
        RingShape { reach: 145; thick: 6; color: Look.bad; glow: 0.8 }
    }
    Part {
        z: 60
        eulerRotation.z: 180 * (1 - sight.closed)
        scale: Qt.vector3d(1, 1, 1).times(2.2 - 1.2 * sight.closed + sight.beat)
        RingShape { reach: 62; thick: 8; color: Look.bad; glow: 0.8 }
        Tick { at: "0,84,0" }
        Tick { at: "0,-84,0"; turn: "0,0,180" }
        Tick { at: "-84,0,0"; turn: "0,0,90" }
        Tick { at: "84,0,0"; turn: "0,0,-90" }
    }
}
