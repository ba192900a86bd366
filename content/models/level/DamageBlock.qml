import QtQuick
import Orvanta

// A spiked ball that hurts when it is touched.
Toy {
    id: burr

    Part {
        eulerRotation.z: burr.age * 60
        BallShape { size: "58,58,58"; color: "#5b2a70" }
        TurnedShape { at: "0,48,0"; profile: [[0,0],[11,-26]]; color: Look.bad }
        TurnedShape { at: "0,-48,0"; turn: "0,0,180"; profile: [[0,0],[11,-26]]; color: Look.bad }
        TurnedShape { at: "48,0,0"; turn: "0,0,-90"; profile: [[0,0],[11,-26]]; color: Look.bad }
        TurnedShape { at: "-48,0,0"; turn: "0,0,90"; profile: [[0,0],[11,-26]]; color: Look.bad }
        TurnedShape { at: "34,34,0"; turn: "0,0,-45"; profile: [[0,0],[10,-24]]; color: Look.bad }
        TurnedShape { at: "-34,34,0"; turn: "0,0,45"; profile: [[0,0],[10,-24]]; color: Look.bad }
        TurnedShape { at: "34,-34,0"; turn: "0,0,-135"; profile: [[0,0],[10,-24]]; color: Look.bad }
        TurnedShape { at: "-34,-34,0"; turn: "0,0,135"; profile: [[0,0],[10,-24]]; color: Look.bad }
    }
}
