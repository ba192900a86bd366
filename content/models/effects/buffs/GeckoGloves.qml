import QtQuick
import Orvanta
import Orvanta.Models

// Two sticky hands that climb up and down beside a runner who can climb any wall.
Toy {
    id: gloves

    component Glove: Part {
        property real side: 1
        position: Qt.vector3d(66 * side, 76 + 22 * side * Math.sin(gloves.age * 5), 0)
        eulerRotation.z: -14 * side
        TubeShape { path: [[0,0,0],[-20,20,0]]; radii: [6,8]; color: "#2fbf71" }
        TubeShape { path: [[0,0,0],[-6,28,0]]; radii: [6,8]; color: "#2fbf71" }
        TubeShape { path: [[0,0,0],[10,27,0]]; radii: [6,8]; color: "#2fbf71" }
        TubeShape { path: [[0,0,0],[23,14,0]]; radii: [6,8]; color: "#2fbf71" }
        TurnedShape { at: "0,-2,0"; turn: "90,0,0"; smooth: false; profile: [[1,9],[14,7],[17,0],[14,-7],[1,-9]]; color: "#2fbf71" }
        SpotShape { at: "0,-2,9"; reach: 8; color: "#b9f2cf"; glow: 0.6 }
        BoxShape { at: "0,-20,0"; size: "24,9,18"; round: 3; color: Look.gold }
    }

    Glove {}
    Glove { side: -1 }
}
