import QtQuick
import Orvanta

// A part that appears suddenly, and shrinks away a moment later.
Part {
    required property real age  // the age of the model
    property real delay: 0      // seconds until the part appears
    property real lasts: 0.35   // seconds until the part has disappeared again
    property real holds: 0.4    // the share of `lasts` after which the part begins to shrink

    readonly property real progress: (age - delay) / lasts
    // From 0 to 1 while the part grows, and then while it shrinks.
    readonly property real grown: 1 - Math.pow(1 - Math.min(progress / 0.3, 1), 3)
    readonly property real shrunk: Math.pow(Math.max(progress - holds, 0) / (1 - holds), 2)

    visible: progress > 0 && progress < 1
    scale: Qt.vector3d(1, 1, 1).times(Math.max(grown - shrunk, 0.01))
}
