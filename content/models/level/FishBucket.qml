import Orvanta
import Orvanta.Models

// The barrel of a shooter that throws blowfish.
Barrel {
    Part {
        TurnedShape { turn: "0,0,-90"; smooth: false; profile: [[34,46],[42,44],[30,-40],[1,-42]]; color: "#4aa7c9" }
        TurnedShape { turn: "0,0,-90"; profile: [[1,30],[34,46]]; color: "#bfeaff"; glow: 0.4; outlined: false }
        TurnedShape { turn: "0,0,-90"; profile: [[39,20],[42,15],[37,10]]; color: Look.gold; outlined: false }
        BallShape { at: "36,0,0"; size: "40,50,50"; color: "#ffd23f" }
        SpotShape { at: "46,8,22"; reach: 7; color: Look.ink }
    }
}
