import Orvanta
import Orvanta.Models

// The barrel of a shooter that fires cannonballs.
Barrel {
    Part {
        TurnedShape { turn: "0,0,-90"; profile: [[26,56],[36,54],[37,44],[30,40],[30,0],[36,-24],[26,-38],[1,-42]]; color: "#554685" }
        TurnedShape { turn: "0,0,-90"; profile: [[1,40],[26,56]]; color: Look.ink; outlined: false }
        TurnedShape { turn: "0,0,-90"; profile: [[31,18],[34,13],[31,8]]; color: Look.primary; outlined: false }
        BallShape { at: "-44,0,0"; size: "16,16,16"; color: "#554685" }
    }
}
