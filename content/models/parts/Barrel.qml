import QtQuick
import QtQuick3D
import Orvanta

// The base of the barrels of shooters, which are drawn as if they fired to the right. In the clip "Shoot",
// the barrel swells and then recoils.
Toy {
    id: barrel

    default property alias parts: tube.data
    readonly property Motion moves: Motion {
        act: barrel.act
        names: "swell kick"
        clips: ({ Shoot: { swell: [[0, 0], [0.5, 0.3], [0.54, -0.2], [0.6, -0.2], [1, 0]], kick: [[0, 0], [0.5, -10], [0.56, -30], [0.75, -6], [1, 0]] } })
    }

    Node {
        id: tube
        x: barrel.moves.kick
        scale: Qt.vector3d(1 - barrel.moves.swell * 0.5, 1 + barrel.moves.swell, 1 + barrel.moves.swell)
    }
}
