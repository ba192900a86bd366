import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Zuziru, the flame: small feet, a big head, and a fire on top that leans with the wind. Her outline is a
// drop.
Runner {
    id: zuziru

    property color coat: Look.zuziru
    property color face: "#ffe6d6"
    property color hood: coat
    property color collar: "#ffb31a"
    property alias torso: torso
    property alias head: head
    property alias eyes: eyes
    property Component flame: Part {
        scale.y: 1 + 0.06 * Math.sin(zuziru.age * 13)
        TurnedShape { profile: [[1,82],[5,66],[15,44],[27,20],[30,2],[20,-12],[1,-14]]; color: "#ff6a2b"; glow: 0.55 }
        TurnedShape { at: "10,-2,0"; turn: "0,0,-8"; profile: [[1,50],[6,36],[15,16],[19,2],[12,-8],[1,-10]]; color: "#ffd83d"; glow: 0.8; outlined: false }
        TubeShape { path: [[-20,0,0],[-34,14,0],[-36,34,0]]; radii: [14,10,3]; color: "#ff6a2b"; glow: 0.55 }
    }

    middle: 74
    blinkOffset: 2.3
    motion.amounts: ({ lift: 1.2, squash: 1.2 })
    motion.own: ({
        Lose: {  // her flame shrinks, and she stamps
            squash: [0.2, 0.16, 0.26, 0.16], head: [-14, -18, -8, -18], ears: [70, 60, 80, 60], armNear: [-20, -30],
            armFar: [20, 30], legNear: [0, 40, 0, 0], legFar: [0, 0, 0, 40]
        }
    })

    component Leg: Part {
        y: 30
        BoxShape { at: "0,-10,0"; size: "20,26,20"; round: 10; color: zuziru.coat }
        BallShape { at: "6,-20,0"; size: "36,20,26"; color: "#43206f" }
    }
    component Arm: Part {
        y: 56
        TubeShape { path: [[0,0,0],[2,-16,2],[6,-30,0]]; radii: [7,7,9]; color: zuziru.coat }
        BallShape { at: "7,-34,0"; size: "22,22,22"; color: zuziru.face }
    }

    Leg { z: 14; eulerRotation.z: zuziru.motion.legNear }
    Leg { z: -14; eulerRotation.z: zuziru.motion.legFar }
    Part {
        id: torso
        TurnedShape { at: "0,22,0"; profile: [[1,52],[16,46],[24,24],[30,6],[22,0],[1,-1]]; color: zuziru.coat }
        BoxShape { at: "0,60,0"; size: "48,14,48"; round: 7; color: zuziru.collar }
    }
    Part {
        id: head
        position: "2,66,0"
        eulerRotation.z: zuziru.motion.head
        BallShape { at: "0,32,0"; size: "84,76,80"; color: zuziru.hood }
        BoxShape { at: "24,27,0"; size: "46,46,58"; round: 21; color: zuziru.face; outlined: false }
        Eyes { id: eyes; x: 45; y: 31; apart: 17; size: 13; closed: zuziru.blinks }
        Loader3D {
            position: "-8,56,0"
            eulerRotation.z: 10 - zuziru.motion.ears * 0.9 + 5 * Math.sin(zuziru.age * 9)
            sourceComponent: zuziru.flame
        }
    }
    Arm { z: 34; eulerRotation.z: zuziru.motion.armNear }
    Arm { z: -34; eulerRotation.z: zuziru.motion.armFar }
}
