import QtQuick
import Orvanta

// A clay jar that blocks the way until it is broken.
Toy {
    Part {
        TurnedShape { at: "0,0,0"; profile: [[2,92],[28,92],[30,98],[38,96],[34,84],[30,80],[46,58],[46,34],[32,6],[28,0]]; color: "#e08a5c" }
        TurnedShape { at: "0,0,0"; profile: [[46.5,56],[49,52],[49,44],[46.5,40]]; color: "#ffe0a8"; outlined: false }
        BoxShape { at: "-18,26,42"; size: "12,12,8"; turn: "0,0,45"; round: 2; color: "#ffe0a8"; outlined: false }
        BoxShape { at: "18,26,42"; size: "12,12,8"; turn: "0,0,45"; round: 2; color: "#ffe0a8"; outlined: false }
    }
}
