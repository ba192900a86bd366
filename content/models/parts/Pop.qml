import QtQuick
import Orvanta

// A part that is there for a moment: it bursts out and shrinks away.
Part {
    required property real age  // that of its model
    property real delay: 0      // seconds
    property real lasts: 0.35
    property real holds: 0.4    // share of that time until it begins to shrink

    readonly property real share: (age - delay) / lasts
    readonly property real grown: 1 - Math.pow(1 - Math.min(share / 0.3, 1), 3)
    readonly property real shrunk: Math.pow(Math.max(share - holds, 0) / (1 - holds), 2)

    visible: share > 0 && share < 1
    scale: Qt.vector3d(1, 1, 1).times(Math.max(grown - shrunk, 0.01))
}
