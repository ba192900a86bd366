import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// One of Ravazo's ghosts on its way to its target.
Toy {
    id: ghost

    LittleGhost {
        y: 7 * Math.sin(ghost.age * 11)
        scale: Qt.vector3d(1.15, 1.15, 1.15)
    }
    Node {
        x: -20
        PuffSource { rate: 26; life: 0.5; size: 22; area: "6,16,10"; speed: "-60,0,0"; spread: "20,20,10"; color: "#b9b2f0"; glow: 0.8 }
    }
}
