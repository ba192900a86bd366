import QtQuick
import Orvanta

// One cell of the beam between two ends of a barrier, which the game stretches. When the barrier is open,
// only a thin line is left.
Toy {
    id: line
    property real group: 0  // the game sets `group`, which selects the colour, and `blocks`, which is 0 while the barrier is open
    property real blocks: 1
    readonly property color hue: Look.groups[group % Look.groups.length]

    Part {
        visible: line.blocks
        scale: Qt.vector3d(1, 1 + 0.08 * Math.sin(line.age * 12), 1)
        BoxShape { size: "100,36,24"; color: line.hue; glow: 0.7 }
        BoxShape { size: "100,12,28"; color: "white"; glow: 1; outlined: false }
    }
    Part {
        visible: !line.blocks
        BoxShape { size: "100,3,3"; color: line.hue; glow: 0.8; outlined: false }
    }
}
