import QtQuick
import Orvanta
import Orvanta.Models

// The key above a runner who carries keys to waygates.
Toy {
    id: keys

    GoldenKey {
        scale: Qt.vector3d(0.55, 0.55, 0.55)
        eulerRotation { y: 25 * Math.sin(keys.age * 2); z: -60 }
    }
}
