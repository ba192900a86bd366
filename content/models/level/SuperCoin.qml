import QtQuick
import Orvanta
import Orvanta.Models

// A super coin, which is rare and worth a detour.
Toy {
    id: coin
    property real taken: 0  // 1 once the coin has been collected: it spins, and rises by `yOffset` cells within a second
    property real yOffset: 1
    property real takenAt: 0  // the model's age when the coin was collected
    readonly property real secondsSinceTaken: taken ? age - takenAt : 0
    readonly property real rise: Math.min(secondsSinceTaken, 1)

    onTakenChanged: takenAt = age

    Part {
        y: 52 + 5 * Math.sin(coin.age * 2.5) + 100 * coin.yOffset * (coin.rise < 0.5 ? 2 * coin.rise * coin.rise : 1 - 2 * Math.pow(1 - coin.rise, 2))
        eulerRotation.y: coin.age * 120 + coin.secondsSinceTaken * 240
        TurnedShape { turn: "90,0,0"; profile: [[0,9],[34,9],[38,13],[44,8],[44,-8],[38,-13],[34,-9],[0,-9]]; smooth: false; color: Look.gold; glow: 0.25 }
        StarShape { at: "0,0,11"; reach: 25; size: "0,0,6"; color: Look.primary; twin: true; outlined: false }
    }
}
