import QtQuick
import Orvanta
import Orvanta.Models

// The ring of a teleport. An entrance has a whirl in it; a mere exit is empty and pale.
Toy {
    id: portal
    property real entrance: 0  // 1 if runners can enter here; set by the game

    component Arm: TubeShape { path: [[6,0,0],[22,12,0],[30,34,0],[20,56,0]]; radii: [3,8,6,2]; color: "#d9b8ff"; glow: 0.9; outlined: false }

    Part {
        RingShape { reach: 74; thick: portal.entrance ? 11 : 7; color: portal.entrance ? "#8b4dff" : "#cdbdf0"; glow: 0.2 }
    }
    Part {
        visible: portal.entrance
        eulerRotation.z: portal.age * 220
        SpotShape { reach: 66; color: "#3c2080" }
        Arm {}
        Arm { turn: "0,0,120" }
        Arm { turn: "0,0,240" }
    }
}
