import QtQuick
import Orvanta

// A crate that blocks the way until it is broken.
Toy {
    Part {
        BoxShape { at: "0,49,0"; size: "92,92,92"; round: 5; color: "#d08b4c" }
        BoxShape { at: "0,92,0"; size: "98,14,98"; round: 4; color: "#8a5530" }
        BoxShape { at: "0,7,0"; size: "98,14,98"; round: 4; color: "#8a5530" }
        BoxShape { at: "0,49,47"; size: "112,12,6"; turn: "0,0,40"; round: 3; color: "#8a5530"; outlined: false }
    }
}
