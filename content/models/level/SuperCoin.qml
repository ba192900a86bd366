import QtQuick
import Orvanta
import Orvanta.Models

// One of a few in a level, and worth a way round.
Toy {
    id: coin

    Part {
        y: 52 + 5 * Math.sin(coin.age * 2.5)
        eulerRotation.y: coin.age * 120
        TurnedShape { turn: "90,0,0"; profile: [[0,9],[34,9],[38,13],[44,8],[44,-8],[38,-13],[34,-9],[0,-9]]; smooth: false; color: Look.gold; glow: 0.25 }
        StarShape { at: "0,0,11"; reach: 25; size: "0,0,6"; color: Look.primary; twin: true; outlined: false }
    }
}
