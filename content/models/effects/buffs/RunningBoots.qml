import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Wings at both heels.
Toy {
    id: boots

    Part {
        position: "-14,14,0"
        scale: "0.6,0.6,1"
        eulerRotation.z: 16 * Math.sin(boots.age * 24)
        WingShape { at: "-40,16,26"; twin: true }
    }
    Streak { age: boots.age; y: 14; tint: Look.gold }
    Streak { age: boots.age; y: 34; start: 0.5; tint: Look.gold }
}
