import QtQuick
import Orvanta

// A flag that rises when the player's runner reaches the save point.
Toy {
    id: point
    property real activated: 0   // 1 if this is the player's latest save point; set by the game
    property real leftBehind: 0  // 1 if the player has reached a later save point; set by the game

    Part {
        TurnedShape { at: "0,20,0"; profile: [[16,0],[34,-8],[38,-20]]; color: "#5b3a86" }
        TubeShape { path: [[0,10,0],[0,190,0]]; radii: [6,5]; color: "#e8e4f4" }
        BallShape { at: "0,196,0"; size: "20,20,20"; color: Look.gold }
    }
    Part {  // the drooping flag of a save point that was left behind
        visible: point.leftBehind > 0
        x: 4; y: 128
        eulerRotation.z: -72 + 4 * Math.sin(point.age * 2)
        PlateShape { outline: [[0,-22],[62,0],[0,22]]; size: "0,0,8"; smooth: false; color: "#b9b2cc" }
    }
    Part {
        visible: !point.leftBehind
        y: 60 + 90 * point.activated
        PlateShape { outline: [[4,-26],[78,0],[4,26]]; size: "0,0,8"; smooth: false; color: Look.primary }
    }
}
