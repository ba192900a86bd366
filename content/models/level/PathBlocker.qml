import QtQuick
import Orvanta

// One end of a barrier.
Toy {
    id: end
    property real group: 0  // selects the colour; set by the game
    property real side: 0   // 1 with an arm to the wall on the right, -1 on the left, 0 without an arm; set by the game

    Part {
        TurnedShape { turn: "90,0,0"; profile: [[0,26],[26,22],[32,0],[26,-22],[0,-26]]; color: "#4a3a78" }
        BallShape { at: "0,0,24"; size: "30,30,18"; color: Look.groups[end.group % Look.groups.length]; glow: 0.6; outlined: false }
    }
    Part {
        visible: end.side !== 0
        scale.x: end.side || 1
        BoxShape { at: "34,0,0"; size: "36,22,30"; round: 5; color: "#e8e4f4" }
    }
}
