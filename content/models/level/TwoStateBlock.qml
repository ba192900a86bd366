import QtQuick
import Orvanta
import Orvanta.Models

// A block that is solid while the level has its colour, and otherwise only an outline. Red blocks have a
// cross, blue ones a spot.
Toy {
    id: block
    property real red: 0  // 1 for a red block, 0 for a blue one; set by the game
    property real solid: 1
    readonly property color strong: red ? "#f0484f" : "#2f7df4"
    readonly property color light: red ? "#ffb3ae" : "#a9d0ff"

    Part {
        visible: block.solid
        BoxShape { size: "98,98,98"; round: 8; color: block.strong }
        BoxShape { at: "0,0,48"; size: "74,74,8"; round: 6; color: block.light; outlined: false }
    }
    Part {
        visible: block.solid && block.red
        BoxShape { at: "0,0,53"; size: "50,14,6"; turn: "0,0,45"; round: 3; color: block.strong; outlined: false }
        BoxShape { at: "0,0,53"; size: "50,14,6"; turn: "0,0,-45"; round: 3; color: block.strong; outlined: false }
    }
    Part {
        visible: block.solid && !block.red
        SpotShape { at: "0,0,53"; reach: 20; color: block.strong }
    }
    Part {
        visible: !block.solid
        BoxShape { at: "0,46,0"; size: "96,5,5"; color: block.strong; glow: 0.3; outlined: false }
        BoxShape { at: "0,-46,0"; size: "96,5,5"; color: block.strong; glow: 0.3; outlined: false }
        BoxShape { at: "46,0,0"; size: "5,96,5"; color: block.strong; glow: 0.3; outlined: false }
        BoxShape { at: "-46,0,0"; size: "5,96,5"; color: block.strong; glow: 0.3; outlined: false }
    }
}
