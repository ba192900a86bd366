import QtQuick
import Orvanta
import Orvanta.Models

// The epic loot box: a bulky chest with claws for feet, and with horns.
LootBox {
    id: box
    rim: 96

    Part {
        BoxShape { at: "0,58,0"; size: "164,82,116"; round: 20; taper: 1.12; color: Look.zuziru }
        BallShape { at: "-58,14,34"; size: "42,36,44"; color: Look.gold }
        BallShape { at: "58,14,34"; size: "42,36,44"; color: Look.gold }
        BallShape { at: "-58,14,-34"; size: "42,36,44"; color: Look.gold }
        BallShape { at: "58,14,-34"; size: "42,36,44"; color: Look.gold }
        BoxShape { at: "0,92,0"; size: "180,14,132"; round: 6; color: Look.gold }
    }
    Part {
        visible: box.motion.lid > 30
        BoxShape { at: "0,98,0"; size: "152,8,104"; round: 3; color: "#fff0b8"; glow: 1; outlined: false }
    }
    lid: Part {
        TurnedShape { turn: "0,0,90"; profile: [[0,86],[52,86],[62,78],[62,-78],[52,-86],[0,-86]]; color: "#a873ff" }
        TurnedShape { turn: "0,0,90"; profile: [[64,12],[68,8],[68,-8],[64,-12]]; smooth: false; color: Look.gold }
        TubeShape { path: [[-66,34,0],[-104,56,0],[-112,104,0]]; radii: [22, 15, 3]; color: Look.dust }
        TubeShape { path: [[66,34,0],[104,56,0],[112,104,0]]; radii: [22, 15, 3]; color: Look.dust }
        StarShape { at: "0,14,68"; reach: 32; size: "0,0,12"; color: Look.gold; glow: 0.4 }
    }
}
