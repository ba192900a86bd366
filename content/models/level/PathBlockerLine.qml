import QtQuick
import Orvanta

// A cell of the barrier between its ends, made as long as it has to be. When it lets everybody through, a thread is left.
Toy {
    id: line
    property real group: 0  // the game sets both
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
