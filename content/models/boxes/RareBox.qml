import QtQuick
import Orvanta
import Orvanta.Models

// The rare loot box: a round hatbox with an oversized bow.
LootBox {
    id: box
    rim: 122

    Part {
        TurnedShape { profile: [[0,122],[62,122],[66,118],[66,6],[60,0],[0,0]]; smooth: false; color: Look.secondary }
        TurnedShape { profile: [[68,84],[69,80],[69,62],[68,58]]; smooth: false; color: "#cfe0ff"; outlined: false }
        TurnedShape { profile: [[68,34],[69,30],[69,22],[68,18]]; smooth: false; color: "#7fb0ff"; outlined: false }
    }
    Part {
        visible: box.motion.lid > 30
        TurnedShape { profile: [[0,126],[56,126],[58,120]]; smooth: false; color: Look.gold; glow: 0.8; outlined: false }
    }
    lid: Part {
        TurnedShape { profile: [[0,20],[66,18],[76,12],[76,-14],[70,-18]]; smooth: false; color: "#7fb0ff" }
        BallShape { at: "-38,44,0"; size: "72,52,34"; turn: "0,0,22"; color: Look.gold }
        BallShape { at: "38,44,0"; size: "72,52,34"; turn: "0,0,-22"; color: Look.gold }
        BallShape { at: "0,34,4"; size: "30,30,36"; color: "#ffe68a" }
    }
}
