import QtQuick
import Orvanta

// The crown for which the runners compete in a crown chase.
Toy {
    id: crown

    Part {
        eulerRotation.y: crown.age * 60
        TurnedShape { profile: [[34,14],[31,12],[28,-16],[32,-18]]; color: Look.gold; glow: 0.2 }
        TurnedShape { at: "24,22,0"; profile: [[0,16],[9,-10]]; color: Look.gold; glow: 0.2 }
        TurnedShape { at: "-24,22,0"; profile: [[0,16],[9,-10]]; color: Look.gold; glow: 0.2 }
        TurnedShape { at: "0,22,24"; profile: [[0,16],[9,-10]]; color: Look.gold; glow: 0.2; twin: true }
        BallShape { at: "0,-2,31"; size: "13,13,9"; color: Look.bad; twin: true; outlined: false }
        BallShape { at: "31,-2,0"; size: "9,13,13"; color: Look.secondary; outlined: false }
        BallShape { at: "-31,-2,0"; size: "9,13,13"; color: Look.secondary; outlined: false }
    }
}
