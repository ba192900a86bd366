import Orvanta
import Orvanta.Models

// The barrel of a shooter that fires reapers.
Barrel {
    Part {
        BallShape { at: "-8,0,0"; size: "84,78,82"; color: "#fff4dc" }
        BoxShape { at: "22,-2,0"; size: "44,40,62"; round: 10; color: Look.ink }
        BoxShape { at: "42,15,14"; size: "8,14,14"; round: 2; color: "#fff4dc"; twin: true }
        BoxShape { at: "42,-19,14"; size: "8,14,14"; round: 2; color: "#fff4dc"; twin: true }
        SpotShape { at: "-4,16,40"; reach: 12; color: Look.ink }
        SpotShape { at: "-4,16,43"; reach: 4; color: "#ff2a3d"; glow: 1 }
    }
}
