import QtQuick
import Orvanta
import Orvanta.Models

// Floats over a runner who has keys.
Toy {
    id: keys

    GoldenKey {
        scale: Qt.vector3d(0.55, 0.55, 0.55)
        eulerRotation { y: 25 * Math.sin(keys.age * 2); z: -60 }
    }
}
