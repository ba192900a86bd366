import QtQuick
import Orvanta
import Orvanta.Models

// A key that opens one waygate.
Toy {
    id: key

    GoldenKey {
        y: 52 + 6 * Math.sin(key.age * 2.5)
        eulerRotation { y: 35 * Math.sin(key.age * 1.7); z: 14 }
    }
}
