import QtQuick
import Orvanta

// A plank through which runners can jump from below.
Toy {
    id: plank
    property real cells: 1
    property color top: "#d99a5b"
    property color beam: "#a86b3c"

    Part {
        row: plank.cells
        BoxShape { at: "0,38,0"; size: "102,24,150"; round: 6; color: plank.top }
        BoxShape { at: "0,24,0"; size: "30,10,130"; round: 4; color: plank.beam; outlined: false }
    }
}
