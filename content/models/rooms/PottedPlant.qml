import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A potted plant.
Toy {
    id: plant
    component Leaf: BallShape { size: "30,120,16"; color: "#5fbf6a" }
    Part { TurnedShape { profile: [[1, 52], [34, 52], [42, 56], [42, 44], [36, 42], [28, 0]]; color: Look.primary } }
    Part {
        y: 50
        eulerRotation.z: 3 * Math.sin(plant.age * 1.2)
        Leaf { at: "0,60,0" }
        Leaf { at: "-30,46,6"; turn: "0,0,34"; color: "#82d67c" }
        Leaf { at: "30,46,6"; turn: "0,0,-34"; color: "#82d67c" }
        Leaf { at: "-48,26,10"; turn: "0,0,62" }
        Leaf { at: "48,26,10"; turn: "0,0,-62" }
    }
}
