import QtQuick
import Orvanta
import Orvanta.Models

// Ravazo's skin "Opening Night": an opera visitor with a top hat, a cape and half a mask.
Ravazo {
    id: opera

    cloak: "#4a2358"
    bow: "#ffffff"
    shoe: "#ffffff"

    head.data: [
        TurnedShape { at: "-4,62,0"; turn: "0,0,6"; smooth: false; profile: [[1,50],[29,49],[31,44],[25,4],[46,3],[48,0],[46,-4],[1,-5]]; color: "#4a2358" },
        TurnedShape { at: "-4,62,0"; turn: "0,0,6"; smooth: false; profile: [[28,17],[28,5],[25,4]]; color: "#e8354a"; outlined: false },
        BoxShape { at: "35,34,13"; size: "16,30,26"; round: 7; color: "#ffffff" },
        BallShape { at: "43,34,13"; size: "7,17,12"; color: "#4a2358"; outlined: false }
    ]
    Loose {
        on: opera
        position: "-16,74,0"
        swing: 0.5
        rest: -8
        PlateShape { at: "0,0,0"; size: "0,0,66"; round: 4; outline: [[10,6],[-4,6],[-22,-22],[-42,-56],[-30,-62],[-14,-54],[0,-30]]; color: "#e8354a" }
    }
}
