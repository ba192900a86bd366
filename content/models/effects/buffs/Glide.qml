import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The wings of a runner who glides.
Toy {
    id: glide

    component Wing: Part {
        property real side: 1
        position: Qt.vector3d(-26, 96, 16 * side)
        eulerRotation.x: side * (20 + 26 * Math.sin(glide.age * 11))
        WingShape {}
    }

    Wing {}
    Wing { side: -1 }
    Node {
        position: "-30,60,0"
        PuffSource { rate: 16; life: 0.6; size: 13; area: "10,50,14"; speed: "-40,0,0"; spread: "30,30,10"; color: "#bfeaff"; glow: 1 }
    }
}
