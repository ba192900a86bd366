import QtQuick
import Orvanta

// The distant hills of a Backdrop. Each map can choose their height.
Part {
    outlined: false
    scenery: true
    repeatEvery: Surroundings.backdrop?.span ?? 8000
    // The feet of the hills, from which the scale stretches them.
    y: -1500
    pivot: Qt.vector3d(0, -1500, 0)
    scale: Qt.vector3d(1, Surroundings.backdrop?.hills ?? 1, 1)
}
