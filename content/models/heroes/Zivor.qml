import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Zivor, the hare, with long legs and ears. His outline is a tall line.
Runner {
    id: zivor

    property color coat: Look.zivor
    property color belly: "#fff3cf"
    property color scarf: "#1f5fd1"
    property color shoe: "#2b3a67"
    property color shirt: coat
    property color trousers: coat
    property alias torso: torso
    property alias head: head
    property alias ears: ears
    property alias footNear: legNear.foot
    property alias footFar: legFar.foot

    middle: 100
    blinkOffset: 1.1
    motion.amounts: ({ lift: 1.5, lean: 0.8, ears: 1.2 })
    motion.own: ({
        Win: {  // a somersault, then running on the spot
            lift: [[0, 0], [0.08, -6], [0.25, 80], [0.42, 0], [0.5, 8], [0.6, 0], [0.7, 8], [0.8, 0], [0.9, 8], [1, 0]],
            tilt: [[0, 360], [0.1, 360], [0.38, 0], [1, 0]],
            squash: [[0, 0], [0.08, 0.26], [0.2, -0.1], [0.44, 0.24], [0.56, 0], [1, 0]],
            armNear: [[0, 90], [0.2, 170], [0.45, 150], [0.6, 172], [0.75, 140], [0.9, 172], [1, 90]],
            armFar: [[0, 90], [0.2, 170], [0.45, 150], [0.6, 140], [0.75, 172], [0.9, 140], [1, 90]],
            legNear: [[0, 0], [0.2, 100], [0.42, 0], [0.55, 60], [0.68, 0], [0.8, 60], [0.92, 0], [1, 0]],
            legFar: [[0, 0], [0.2, 90], [0.42, 0], [0.6, 0], [0.68, 60], [0.8, 0], [0.92, 60], [1, 0]],
            ears: [[0, 0], [0.25, -60], [0.45, 50], [0.7, -20], [1, 0]]
        },
        Lose: {  // taps a foot
            legNear: [0, 22, 0, 22, 0, 22, 0, 22], armNear: [70, 74], armFar: [66, 70], head: [-8, -2, -8, 6], ears: [46, 56],
            lean: [-4, -2]
        }
    })

    component Leg: Part {
        id: leg
        property real swing: 0  // degrees by which the leg is turned forward
        // The knee bends more while the leg is behind the body. It is straight while he stands.
        readonly property real bend: Math.max(0, 34 - swing * 0.5) * (zivor.act.clip === "Idle" ? 0 : 1)
        property alias foot: foot
        y: 76
        eulerRotation.z: leg.swing
        BoxShape { at: "0,-18,0"; size: "20,46,20"; round: 10; color: zivor.trousers }
        Part {
            id: foot
            y: -36
            eulerRotation.z: -leg.bend
            BoxShape { at: "0,-14,0"; size: "16,40,16"; round: 8; color: zivor.trousers }
            BoxShape { at: "10,-32,0"; size: "46,16,22"; round: 8; color: zivor.shoe }
        }
    }
    component Arm: Part {
        y: 116
        BoxShape { at: "0,-20,0"; size: "15,48,15"; round: 7; color: zivor.shirt }
        BallShape { at: "0,-44,0"; size: "22,22,22"; color: zivor.belly }
    }

    Leg { id: legNear; z: 13; swing: zivor.motion.legNear }
    Leg { id: legFar; z: -13; swing: zivor.motion.legFar }
    Part {
        id: torso
        BoxShape { at: "0,98,0"; size: "46,62,44"; round: 21; taper: 0.8; color: zivor.shirt }
        BoxShape { at: "11,96,0"; size: "30,44,34"; round: 14; color: zivor.belly; outlined: false }
        BallShape { at: "-24,80,0"; size: "20,20,20"; color: zivor.belly }
    }
    Part {
        id: head
        position: "2,126,0"
        eulerRotation.z: zivor.motion.head
        BoxShape { at: "0,4,0"; size: "50,17,50"; round: 8; color: zivor.scarf }
        BoxShape { at: "8,28,0"; size: "62,46,50"; round: 22; color: zivor.coat }
        BoxShape { at: "34,20,0"; size: "24,20,28"; round: 10; color: zivor.belly; outlined: false }
        BallShape { at: "46,26,0"; size: "10,9,12"; color: Look.ink; outlined: false }
        Eyes { x: 35; y: 37; apart: 15; size: 11; closed: zivor.blinks }
        Part {
            id: ears
            position: "-8,44,0"
            eulerRotation.z: 12 - zivor.motion.ears
            PlateShape { at: "0,34,13"; turn: "0,34,0"; size: "1,1,13"; outline: [[-8,-36],[8,-36],[14,10],[4,44],[-6,44],[-15,8]]; round: 6; color: zivor.coat; twin: true }
            PlateShape { at: "2,32,20"; turn: "0,34,0"; size: "1,1,4"; outline: [[-4,-26],[4,-26],[8,8],[1,30],[-3,30],[-8,6]]; round: 2; color: "#ff9f8a"; twin: true; outlined: false }
        }
        Part {
            position: "-20,4,8"
            eulerRotation.z: -zivor.motion.ears * 0.8
            PlateShape { at: "-26,-6,0"; size: "1,1,9"; outline: [[26,-7],[26,7],[-10,10],[-30,2],[-24,-8],[-30,-18],[-6,-12]]; round: 4; color: zivor.scarf }
        }
    }
    Arm { z: 28; eulerRotation.z: zivor.motion.armNear }
    Arm { z: -28; eulerRotation.z: zivor.motion.armFar }
}
