import QtQuick
import Orvanta

// A bar of a xylophone, which bounces when it is played. Each note has its colour.
Toy {
    id: block
    property real note: 0  // position in the octave, 0 to 6; set by the game
    readonly property color hue: ["#f0484f", "#ff9a2e", "#ffd23f", "#2fbf71", "#18b6d8", "#2f6fed", "#b15cff"][note]
    // `age` starts again from 0 when the bar is played.
    readonly property real bounce: Math.exp(-age * 7) * Math.sin(age * 32)

    Part {
        BoxShape { at: "0,-14,0"; size: "96,66,96"; round: 7; color: "#6b4a86" }
    }
    Part {
        y: 34 - 9 * block.bounce
        scale: Qt.vector3d(1 + 0.06 * block.bounce, 1, 1)
        BoxShape { size: "98,30,110"; round: 10; color: block.hue; glow: 0.1 + 0.9 * Math.exp(-block.age * 5) }
        BallShape { at: "-36,13,20"; size: "12,8,12"; color: "#e8e4f4"; outlined: false }
        BallShape { at: "36,13,20"; size: "12,8,12"; color: "#e8e4f4"; outlined: false }
    }
}
