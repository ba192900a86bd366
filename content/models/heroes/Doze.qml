import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Doze, the moth: a tiny body with large, patterned wings. Her outline is a sail.
Runner {
    id: doze

    property color fur: "#fff3e6"
    property color body: "#8c4a7e"
    property alias torso: torso
    property alias head: head
    // The upper and the lower half of a wing, with a spot that looks like an eye.
    property Component wing: Part {
        PlateShape { size: "0,0,8"; outline: [[8,-4],[22,34],[18,68],[-4,88],[-42,84],[-70,58],[-72,26],[-46,6],[-14,-6]]; round: 4; color: Look.doze }
        PlateShape { size: "0,0,8"; outline: [[4,2],[-30,6],[-58,0],[-66,-24],[-50,-46],[-24,-44],[-4,-22]]; round: 4; color: "#ff9ccb" }
        BallShape { at: "-28,50,4"; size: "34,36,5"; color: Look.gold; twin: true; outlined: false }
        BallShape { at: "-28,50,7"; size: "17,20,5"; color: Look.ink; twin: true; outlined: false }
        BallShape { at: "-40,-20,4"; size: "18,18,5"; color: Look.gold; twin: true; outlined: false }
    }

    middle: 74
    blinkOffset: 2.9
    motion.amounts: ({ lift: 1.3, ears: 0.9 })
    motion.own: ({
        Win: {  // floats, and shows her wings
            lift: [30, 60, 30, 60], ears: [-60, 60, -60, 60], lean: [-10, 4, 10, -4], armNear: [120, 150], armFar: [150, 120],
            legNear: [10, -10], legFar: [-10, 10]
        },
        Lose: { ears: [90, 80], head: [-20, -14], squash: [0.1, 0.06], armNear: [50, 56], armFar: [50, 56] }
    })

    component Leg: Part {
        y: 36
        TubeShape { path: [[0,0,0],[4,-14,0],[0,-30,0]]; radii: [6,5,5]; color: doze.body }
        BallShape { at: "6,-29,0"; size: "28,14,20"; color: doze.body }
    }
    component Arm: Part {
        y: 66
        TubeShape { path: [[0,0,0],[4,-14,3],[10,-26,0]]; radii: [5,5,6]; color: doze.body }
    }
    component Wing: Loader3D {
        position: "-14,76,0"
        eulerRotation.z: -doze.motion.ears * 0.35 + 5 * Math.sin(doze.age * 5)
        sourceComponent: doze.wing
    }

    Wing { z: -15 }
    Leg { z: 10; eulerRotation.z: doze.motion.legNear }
    Leg { z: -10; eulerRotation.z: doze.motion.legFar }
    Part {
        id: torso
        TurnedShape { at: "-2,30,0"; turn: "0,0,6"; profile: [[1,50],[14,46],[20,32],[18,12],[9,-4],[1,-6]]; color: doze.body }
        BallShape { at: "2,70,0"; size: "50,36,50"; color: doze.fur }
    }
    Part {
        id: head
        position: "6,82,0"
        eulerRotation.z: doze.motion.head
        BallShape { at: "2,20,0"; size: "56,50,54"; color: doze.fur }
        Eyes { x: 25; y: 22; apart: 15; size: 14; closed: doze.blinks }
        BallShape { at: "28,8,18"; size: "8,8,10"; color: "#ff8fb5"; twin: true; outlined: false }
        Part {
            position: "8,40,0"
            eulerRotation.z: -doze.motion.ears * 0.5
            TubeShape { path: [[0,0,8],[10,16,12],[26,28,15],[38,24,16]]; radii: [3,4,7,3]; color: doze.body; twin: true }
        }
    }
    Arm { z: 22; eulerRotation.z: doze.motion.armNear }
    Arm { z: -22; eulerRotation.z: doze.motion.armFar }
    Wing { z: 15 }
}
