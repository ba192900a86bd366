import QtQuick
import Orvanta
import Orvanta.Models

// A block that is solid and gone in turn. Only its corners are always visible.
Toy {
    id: block
    property real objectState: 0  // 0 solid, 1 about to disappear, 2 gone, 3 about to return
    readonly property bool isOn: block.objectState < 1.5
    readonly property real blink: 0.5 + 0.5 * Math.cos(block.age * 14)

    Part {
        component Corner: BoxShape { size: "30,30,96"; round: 6; color: "#12a5b8" }
        Corner { at: "-36,-36,0" }
        Corner { at: "36,-36,0" }
        Corner { at: "-36,36,0" }
        Corner { at: "36,36,0" }
    }
    Part {
        readonly property real relativeSize: {
            if (block.objectState < 0.5) return 1
            return block.isOn ? 0.8 + 0.2 * block.blink : 0.35 * block.blink
        }
        visible: block.objectState !== 2
        scale: Qt.vector3d(relativeSize, relativeSize, relativeSize)
        BoxShape { size: "96,96,90"; round: 14; color: block.isOn ? "#5fe0e6" : "#b9f3f2" }
        StarShape { at: "0,0,46"; points: 4; reach: 30; waist: 0.4; color: "white"; outlined: false }
    }
}
