import QtQuick
import Orvanta

// A plank that one can jump through from below.
Toy {
    id: plank
    property real cells: 1

    Part {
        row: plank.cells
        BoxShape { at: "0,38,0"; size: "102,24,150"; round: 6; color: "#d99a5b" }
        BoxShape { at: "0,24,0"; size: "30,10,130"; round: 4; color: "#a86b3c"; outlined: false }
    }
}
