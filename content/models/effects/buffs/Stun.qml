import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Stars that circle around the head of a stunned runner.
Toy {
    id: stun

    component Star: Circling {
        age: stun.age
        eulerRotation.z: 20 * Math.sin(stun.age * 7)
        StarShape { reach: 24; size: "0,0,12"; color: Look.gold; glow: 0.6 }
    }

    Node {
        y: 24
        Star {}
        Star { start: 0.33 }
        Star { start: 0.67 }
    }
}
