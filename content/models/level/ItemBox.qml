import QtQuick
import Orvanta

// A present with an item for a runner.
Toy {
    id: box

    Part {
        y: 50 + 6 * Math.sin(box.age * 3)
        eulerRotation.y: 20 * Math.sin(box.age * 1.5)
        BoxShape { size: "72,66,72"; round: 12; color: Look.secondary }
        BoxShape { at: "0,36,0"; size: "80,16,80"; round: 7; color: "#7fb0ff" }
        BoxShape { size: "18,70,78"; round: 4; color: Look.gold; outlined: false }
        BallShape { at: "-13,54,0"; size: "28,20,14"; turn: "0,0,24"; color: Look.gold }
        BallShape { at: "13,54,0"; size: "28,20,14"; turn: "0,0,-24"; color: Look.gold }
    }
}
