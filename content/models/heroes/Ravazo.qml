import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Ravazo, the lantern: a hood with two glowing eyes, and a lamp that hangs in front of it. His outline is a
// hook.
Runner {
    id: ravazo

    property color cloak: Look.ravazo
    property color light: "#fff1a0"
    property color shoe: "#e0a52e"
    property color bow: shoe
    property color dark: "#17163a"
    property alias torso: torso
    property alias head: head
    property Component lamp: Part {
        TubeShape { path: [[0,-4,0],[-4,22,0],[8,44,0],[34,52,0],[54,42,0],[58,28,0]]; radii: [5,5,5,4,4,3]; color: "#6e6bc4" }
        BoxShape { at: "58,22,0"; size: "22,8,22"; round: 3; color: ravazo.shoe }
        BallShape { at: "58,8,0"; size: "27,29,27"; color: ravazo.light; glow: 1 }
    }

    middle: 76
    blinkOffset: 1.4
    motion.amounts: ({ lift: 1.1, ears: 1.1 })
    motion.own: ({
        Win: {  // takes a bow
            lean: [0, 42, 40, 0, -8, 0], head: [0, -20, -16, 0, 14, 0], armNear: [30, 90, 84, 30, 130, 60],
            armFar: [0, -60, -56, 0, 20, 0], legNear: [0, 14, 14, 0, 0, 0], ears: [0, 40, 30, -30, 0, 0]
        },
        Lose: {  // claps politely
            armNear: [66, 84, 66, 84, 66, 84], armFar: [84, 66, 84, 66, 84, 66], head: [-4, 2], lean: [2, 4]
        }
    })

    component Leg: Part {
        y: 24
        BoxShape { at: "0,-6,0"; size: "15,20,15"; round: 7; color: ravazo.cloak }
        TubeShape { path: [[-12,-17,0],[8,-18,0],[24,-15,0],[30,-6,0]]; radii: [9,10,8,3]; color: ravazo.shoe }
    }
    component Arm: Part {
        y: 62
        TurnedShape { at: "4,-26,0"; profile: [[1,28],[8,24],[13,4],[15,-4],[1,-5]]; color: ravazo.cloak }
        BallShape { at: "5,-33,0"; size: "17,16,17"; color: "#e9e4ff" }
    }

    Leg { z: 14; eulerRotation.z: ravazo.motion.legNear }
    Leg { z: -14; eulerRotation.z: ravazo.motion.legFar }
    Part {
        id: torso
        eulerRotation.z: -ravazo.motion.ears * 0.08
        TurnedShape { at: "0,20,0"; profile: [[1,66],[22,58],[30,38],[38,10],[42,0],[32,-5],[1,-4]]; color: ravazo.cloak }
        BoxShape { at: "0,70,0"; size: "52,15,52"; round: 7; color: ravazo.bow }
    }
    Part {
        id: head
        position: "2,76,0"
        eulerRotation.z: ravazo.motion.head
        BallShape { at: "0,30,0"; size: "74,72,70"; color: ravazo.cloak }
        BoxShape { at: "22,27,0"; size: "36,46,52"; round: 17; color: ravazo.dark; outlined: false }
        BallShape { at: "40,31,13"; size: "7,19,13"; color: ravazo.light; glow: 1; twin: true; outlined: false }
        TurnedShape { at: "-26,40,0"; turn: "0,0,64"; profile: [[1,44],[6,34],[16,10],[20,-6],[1,-8]]; color: ravazo.cloak }
        Loader3D {
            position: "-6,62,0"
            eulerRotation.z: -ravazo.motion.ears * 0.5 + 3 * Math.sin(ravazo.age * 4)
            sourceComponent: ravazo.lamp
        }
    }
    Arm { z: 36; eulerRotation.z: ravazo.motion.armNear }
    Arm { z: -36; eulerRotation.z: ravazo.motion.armFar }
}
