import QtQuick
import QtQuick3D
import Orvanta

// The base of all creatures, which are wind-up toys. They are drawn as if they ran to the right. Creatures on
// which runners can jump are soft and flat on top; the others have thorns.
Figure {
    id: toy

    default property alias parts: trunk.data
    property vector3d key: Qt.vector3d(-44, 46, 0)  // position of the wind-up key in the creature's back
    property real attacks: 0  // 1 if the creature attacks, which a glowing key shows; set by the game
    property bool blinks: (age + key.y) % 2.9 < 0.13
    // The outline of the key's handle.
    readonly property var grip: [[-21,10],[-21,-10],[-7,-6],[7,-6],[21,-10],[21,10],[7,6],[-7,6]]
    readonly property Motion moves: Motion {
        act: toy.act
        names: "lift lean squash gone bite step"
        clips: ({
            Idle: { squash: [0, 0.05] },
            Run: { lean: [5, -5], lift: [0, 5, 0, 5], squash: [0.04, -0.03, 0.04, -0.03], step: [0, 34, 0, -34] },
            Jump: { squash: [[0, 0.3], [0.15, -0.25], [1, -0.08]], step: [[0, 40], [0.3, -50], [1, -30]] },
            Damage: { squash: [[0, 0], [0.06, 0.6], [0.3, 0.5], [0.45, -0.2], [0.6, 0.1], [1, 0]], lean: [[0, 0], [0.6, 0], [0.7, 8], [0.8, -8], [1, 0]] },
            Attack: { lean: [[0, 0], [0.7, 20], [0.85, 24], [0.95, -14], [1, 0]], squash: [[0, 0], [0.7, 0.12], [0.9, -0.12], [1, 0]], bite: [[0, 0], [0.25, 1], [0.92, 1], [1, 0]] },
            Die: { lean: [[0, 0], [0.4, 80], [0.5, 72], [0.6, 80], [1, 80]], gone: [[0, 0], [0.7, 0], [1, 1]], lift: [[0, 0], [0.2, 40], [0.4, 12], [1, 12]] }
        })
    }

    Node {
        y: toy.moves.lift
        eulerRotation.z: toy.moves.lean
        visible: toy.moves.gone < 0.98
        scale: Qt.vector3d(1 + toy.moves.squash * 0.5, 1 - toy.moves.squash, 1 + toy.moves.squash * 0.5).times(1.01 - toy.moves.gone)
        Node { id: trunk }
        Part {
            position: toy.key
            eulerRotation.x: toy.act.clip === "Idle" ? 0 : toy.age * 200
            visible: !toy.attacks
            BoxShape { at: "-6,0,0"; size: "18,6,6"; round: 3; color: "#d9a520" }
            PlateShape { at: "-17,0,0"; turn: "0,90,0"; outline: toy.grip; size: "0,0,6"; round: 2; color: Look.gold }
        }
        Part {
            visible: toy.attacks > 0
            position: toy.key
            eulerRotation.x: toy.age * 500
            scale: Qt.vector3d(1.5, 1.5, 1.5)
            BoxShape { at: "-6,0,0"; size: "18,6,6"; round: 3; color: "#8c1d2c" }
            PlateShape { at: "-17,0,0"; turn: "0,90,0"; outline: toy.grip; size: "0,0,6"; round: 2; color: Look.bad; glow: 0.8 }
        }
    }
    Shade { visible: toy.moves.gone < 0.5; y: 4; size: 90 }
}
