import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// What stands in a room. It knows how long somebody has used it.
Toy {
    property real usedFrom: -1  // its age then; the game sets it
    readonly property real used: usedFrom < 0 ? -1 : age - usedFrom
    readonly property bool isUsed: used >= 0
}
