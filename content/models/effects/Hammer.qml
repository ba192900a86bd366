import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A hammer that strikes in front of its owner. It is as large as the area that it hits.
Toy {
    id: hammer
    readonly property real swing: Math.min(hammer.age / 0.14, 1)  // from 0, raised, to 1, when the hammer hits

    Node {
        position: "-130,-40,0"
        eulerRotation.z: 95 * (1 - hammer.swing * hammer.swing) + (hammer.swing < 1 ? 0 : 8 * Math.exp(-(hammer.age - 0.14) * 12))
        Part {
            TurnedShape { at: "70,0,0"; turn: "0,0,-90"; smooth: false; profile: [[1,74],[11,72],[13,-70],[1,-74]]; color: "#c98a5e" }
            TurnedShape { at: "176,0,0"; smooth: false; profile: [[1,104],[56,100],[62,88],[62,62],[46,50],[46,-50],[62,-62],[62,-88],[56,-100],[1,-104]]; color: Look.bad }
            TurnedShape { at: "176,0,0"; smooth: false; profile: [[48,18],[48,-18]]; color: Look.gold; outlined: false }
        }
    }
    Pop {
        age: hammer.age
        delay: 0.13
        lasts: 0.26
        position: "70,-110,50"
        StarShape { points: 8; reach: 70; waist: 0.5; color: Look.gold; glow: 0.9 }
    }
}
