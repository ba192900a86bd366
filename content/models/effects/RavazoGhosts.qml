import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The ghosts that circle around Ravazo. Each one disappears when it is used up.
Toy {
    id: circle
    property real ghosts: 3  // the number of ghosts that are left; set by the game
    property real places: 3  // in the circle; the places of used ghosts stay empty
    onGhostsChanged: places = Math.max(places, ghosts)

    component Companion: LittleGhost {
        property int number
        readonly property real angle: circle.age * 3.4 + number * Math.PI * 2 / circle.places
        readonly property real grown: number < circle.ghosts ? Math.min(Math.max(circle.age - number * 0.2, 0) * 5, 1) : 0
        visible: grown > 0
        position: Qt.vector3d(112 * Math.cos(angle), 14 * Math.sin(angle * 2), 112 * Math.sin(angle))
        eulerRotation.y: Math.sin(angle) > 0 ? 180 : 0
        scale: Qt.vector3d(1, 1, 1).times(grown + 0.01)
    }

    Companion {}
    Companion { number: 1 }
    Companion { number: 2 }
    Companion { number: 3 }
}
