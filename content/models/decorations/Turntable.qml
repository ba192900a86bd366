import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The turning platform on which a runner is presented in the lobby.
Toy {
    id: table

    Part {
        TurnedShape { profile: [[2, 24], [140, 24], [148, 14], [148, -40]]; color: Look.secondary }
        TurnedShape { profile: [[140, 30], [156, 26], [156, 10], [140, 6]]; color: Look.panel }
    }
    Part {
        y: 28
        eulerRotation.y: -20 * table.age
        StarShape { points: 12; reach: 132; waist: 0.62; turn: "90,0,0"; color: Look.gold; outlined: false }
    }
    Node {
        y: 20
        PuffSource {
            rate: 5; life: 2.2; size: 11; area: "130,4,130"; speed: "0,80,0"; spread: "8,30,8"
            color: Look.gold
        }
    }
}
