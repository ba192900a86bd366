import Orvanta
import Orvanta.Models

// An exclamation mark, which warns of something.
Toy {
    id: alert

    Pop {
        age: alert.age
        lasts: 0.65
        holds: 0.7
        y: 90
        TurnedShape { smooth: false; profile: [[1,52],[16,48],[18,38],[9,-8],[1,-10]]; color: Look.bad; glow: 0.7 }
        BallShape { at: "0,-28,0"; size: "22,22,22"; color: Look.bad; glow: 0.7 }
    }
}
