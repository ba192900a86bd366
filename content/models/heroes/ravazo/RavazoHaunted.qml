import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Ravazo's skin "Never Alone", with two ghosts behind him.
Ravazo {
    id: haunted

    cloak: "#238a86"
    dark: "#0f3f4a"
    light: "#a8ffd8"
    shoe: "#d8fff0"

    lamp: Part {
        TubeShape { path: [[0,-4,0],[-4,22,0],[8,44,0],[34,52,0],[54,42,0],[58,28,0]]; radii: [5,5,5,4,4,3]; color: "#6fd8c0" }
        BoxShape { at: "58,26,0"; size: "30,8,30"; round: 3; color: "#6fd8c0" }
        BoxShape { at: "58,-14,0"; size: "34,8,34"; round: 3; color: "#6fd8c0" }
        BallShape { at: "58,6,0"; size: "30,34,30"; color: haunted.light; glow: 1 }
    }
    LittleGhost {
        position: Qt.vector3d(-58, 104 + 7 * Math.sin(haunted.age * 4), 10)
        eulerRotation.z: 10 * Math.sin(haunted.age * 3)
    }
    LittleGhost {
        position: Qt.vector3d(-84 - 4 * Math.sin(haunted.age * 3), 62 + 7 * Math.sin(haunted.age * 4 + 2), -6)
        scale: "0.7,0.7,0.7"
    }
}
