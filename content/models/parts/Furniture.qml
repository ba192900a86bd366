import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The base of furniture that runners use in a room.
Toy {
    property real usedFrom: -1  // the model's age when a runner began to use it, or -1; set by the game
    readonly property real used: usedFrom < 0 ? -1 : age - usedFrom
    readonly property bool isUsed: used >= 0
}
