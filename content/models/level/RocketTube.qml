import Orvanta
import Orvanta.Models

// The barrel of a shooter that fires rockets.
Barrel {
    Part {
        BoxShape { at: "-4,0,0"; size: "84,70,70"; round: 10; color: "#c9d4e6" }
        BoxShape { at: "34,0,0"; size: "16,82,82"; round: 7; color: Look.bad }
        TurnedShape { at: "24,0,0"; turn: "0,0,-90"; smooth: false; profile: [[1,42],[14,36],[24,22],[28,8]]; color: "#fff1df" }
        BoxShape { at: "-10,0,0"; size: "14,73,73"; round: 10; color: Look.bad; outlined: false }
    }
}
