import QtQuick
import Orvanta
import Orvanta.Models

// A nutcracker with thorns on its hat: runners can't jump on it.
WindUp {
    id: brute

    key: Qt.vector3d(-62, 74, 0)
    component Boot: Part {
        y: 34
        BoxShape { at: "0,-6,0"; size: "30,40,34"; round: 8; color: "#f4efe6" }
        BoxShape { at: "10,-25,0"; size: "56,20,40"; round: 8; color: "#3a2440" }
    }
    Boot { z: 28; eulerRotation.z: brute.moves.step * 0.7 }
    Boot { z: -28; eulerRotation.z: -brute.moves.step * 0.7 }
    Part {
        BoxShape { at: "0,72,0"; size: "116,66,100"; round: 22; taper: 0.9; color: "#b3243a" }
        BoxShape { at: "2,46,0"; size: "122,12,106"; round: 5; color: Look.gold; outlined: false }
        BallShape { at: "0,100,52"; size: "44,18,30"; color: Look.gold; twin: true }
    }
    Part {  // head
        y: 100
        BoxShape { at: "6,28,0"; size: "98,40,86"; round: 12; color: "#ffd9b3" }
        BoxShape { at: "-2,62,0"; size: "104,38,92"; round: 8; color: "#3a2440" }
        BoxShape { at: "-2,47,0"; size: "112,9,100"; round: 4; color: Look.gold; outlined: false }
        BallShape { at: "50,34,20"; size: "14,18,20"; color: "white"; glow: 0.6; twin: true; outlined: false }
        BallShape { at: "56,32,20"; size: "7,9,9"; color: Look.ink; twin: true; outlined: false }
        BoxShape { at: "54,44,20"; size: "14,9,32"; turn: "-28,0,0"; round: 3; color: "#3a2440"; twin: true; outlined: false }
        TurnedShape { at: "-2,106,0"; profile: [[0,8],[3,5],[8,-10],[15,-30]]; color: Look.bad }
        TurnedShape { at: "34,96,20"; turn: "0,0,-24"; profile: [[0,8],[3,5],[7,-8],[12,-22]]; color: Look.bad; twin: true }
        TurnedShape { at: "-38,96,20"; turn: "0,0,24"; profile: [[0,8],[3,5],[7,-8],[12,-22]]; color: Look.bad; twin: true }
    }
    Part {  // glowing eyes while it attacks
        visible: brute.attacks > 0
        y: 100
        BallShape { at: "52,34,20"; size: "17,21,23"; color: "#ff5a1f"; glow: 1; twin: true; outlined: false }
        BallShape { at: "60,33,20"; size: "6,9,9"; color: "#ffe08a"; glow: 1; twin: true; outlined: false }
    }
    Part {  // jaw
        x: -10; y: 112
        eulerRotation.z: -26 * brute.moves.bite
        BoxShape { at: "24,-8,0"; size: "92,26,78"; round: 8; color: "#f0c08e" }
        BoxShape { at: "66,6,0"; size: "10,12,66"; round: 2; color: "white"; glow: 0.4 }
    }
}
