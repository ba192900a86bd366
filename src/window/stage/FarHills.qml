import QtQuick
import Orvanta

// The part of a Backdrop that is as high as the map wants it.
Part {
    outlined: false
    scenery: true
    repeatEvery: Surroundings.backdrop?.span ?? 8000
    y: -1500
    pivot: Qt.vector3d(0, -1500, 0)
    scale: Qt.vector3d(1, Surroundings.backdrop?.hills ?? 1, 1)
}
