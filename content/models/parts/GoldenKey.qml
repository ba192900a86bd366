import QtQuick
import Orvanta
import Orvanta.Models

// A golden key, which is 100 high.
Part {
    RingShape { at: "0,28,0"; reach: 20; thick: 9; color: Look.gold; glow: 0.2 }
    BoxShape { at: "0,-18,0"; size: "13,62,13"; round: 4; color: Look.gold; glow: 0.2 }
    BoxShape { at: "14,-40,0"; size: "22,11,11"; round: 3; color: Look.gold; glow: 0.2 }
    BoxShape { at: "11,-20,0"; size: "16,11,11"; round: 3; color: Look.gold; glow: 0.2 }
}
