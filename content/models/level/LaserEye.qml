import QtQuick
import Orvanta

// The eye of a laser, which looks to the right. The game turns it.
Toy {
    id: eye

    Part {
        BallShape { size: "62,62,62"; color: "#f3eefc" }
        TurnedShape { turn: "0,0,-90"; profile: [[31,13],[34,5],[34,-5],[31,-13]]; color: "#4a3f78"; outlined: false }
        TurnedShape { turn: "0,0,-90"; smooth: false; profile: [[8,44],[14,42],[20,24],[20,16]]; color: "#4a3f78" }
        BallShape { at: "42,0,0"; size: "14,20,20"; color: "#ff3a48"; glow: 1; outlined: false }
    }
}
