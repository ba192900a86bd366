import QtQuick
import Orvanta

// The post of a sign, with its board folded.
Toy {
    Part {
        TubeShape { path: [[0,0,-20],[0,92,-20]]; radii: [7,6]; color: "#8a5530" }
        BoxShape { at: "0,78,-8"; size: "62,40,12"; round: 5; color: "#d99a5b" }
        BoxShape { at: "0,86,0"; size: "40,6,4"; round: 2; color: "#8a5530"; outlined: false }
        BoxShape { at: "0,72,0"; size: "28,6,4"; round: 2; color: "#8a5530"; outlined: false }
    }
}
