import QtQuick
import Orvanta

// A bed of thorns, which hurts runners.
Toy {
    Part {
        BoxShape { at: "0,8,0"; size: "98,18,110"; round: 8; color: "#6b2d5c" }
        TurnedShape { at: "-32,76,20"; profile: [[0,0],[2,-2],[6,-20],[15,-62]]; color: Look.bad }
        TurnedShape { at: "2,88,-16"; profile: [[0,0],[2,-2],[7,-24],[17,-74]]; color: Look.bad }
        TurnedShape { at: "34,72,12"; profile: [[0,0],[2,-2],[6,-18],[14,-58]]; color: Look.bad }
    }
}
