import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Two small rockets on a runner's back.
Toy {
    id: booster
    // Grows at the start, and shrinks again until half a second has passed.
    readonly property real lit: Math.min(booster.age * 12, 1) * Math.max(0.01, Math.min(1, (0.5 - booster.age) * 10))

    Node {
        position: "-42,84,0"
        scale: Qt.vector3d(1, 1, 1).times(booster.lit)
        Exhaust { x: -30; age: booster.age; size: 34 }
        Part {
            TurnedShape { at: "0,0,20"; turn: "0,0,-90"; smooth: false; profile: [[1,34],[10,26],[14,12],[14,-22],[1,-24]]; color: Look.primary; twin: true }
            TurnedShape { at: "0,0,20"; turn: "0,0,-90"; smooth: false; profile: [[15,4],[15,-6]]; color: "#fffaf0"; twin: true; outlined: false }
        }
    }
    Streak { age: booster.age; y: 40 }
    Streak { age: booster.age; y: 110; start: 0.5 }
}
