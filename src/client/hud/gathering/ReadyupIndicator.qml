import QtQuick
import Orvanta

// Appears when the player gets ready, and disappears when the player isn't ready any more.
Picture {
    id: mark
    property point pivot: Qt.point(0.5, 0)
    property bool ready: false
    property real grown: ready ? 1 : 0

    width: 64
    height: 64
    source: Qt.resolvedUrl("../icons/ready.svg")
    transform: Scale { origin { x: 32; y: 64 } xScale: mark.grown; yScale: mark.grown }
    Behavior on grown { NumberAnimation { duration: 100 } }
}
