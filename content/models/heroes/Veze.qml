import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Veze, the hedgehog, charged with lightning. His outline is a star.
Runner {
    id: veze

    property color face: "#ffe9cf"
    property color shoe: "#233a66"
    property alias head: head
    property Component spikes: Part {
        BallShape { size: "88,84,82"; color: Look.veze }
        SpikeShape { angle: -14; from: 34; reach: 40; color: Look.veze }
        SpikeShape { angle: 18; from: 34; reach: 48; color: Look.veze }
        SpikeShape { angle: 50; from: 34; reach: 52; color: Look.veze }
        SpikeShape { angle: 82; from: 34; reach: 52; color: Look.veze }
        SpikeShape { angle: 114; from: 34; reach: 46; color: Look.veze }
        SpikeShape { angle: 146; from: 32; reach: 36; color: Look.veze }
        TurnedShape { at: "-8,28,24"; turn: "44,0,10"; profile: [[2,44],[16,-4]]; color: Look.veze; twin: true }
        TurnedShape { at: "-20,4,30"; turn: "66,0,46"; profile: [[2,44],[16,-4]]; color: Look.veze; twin: true }
        TurnedShape { at: "-14,-20,26"; turn: "80,0,96"; profile: [[2,38],[14,-4]]; color: Look.veze; twin: true }
    }
    property real _UseVezeSkill: 0  // 1 while the storm of his skill lasts

    middle: 62
    blinkOffset: 0.3
    motion.amounts: ({ lean: 1.1, squash: 1.1 })
    motion.own: ({
        Win: {  // rolls up and shoots into the air
            tilt: [[0, 360], [0.15, 360], [0.5, 0], [1, 0]],
            lift: [[0, 0], [0.12, -10], [0.34, 90], [0.56, 0], [0.7, 0], [0.8, 24], [0.9, 0], [1, 0]],
            squash: [[0, 0], [0.12, 0.3], [0.34, 0.1], [0.58, 0.26], [0.7, 0], [1, 0]],
            armNear: [[0, 60], [0.34, 60], [0.6, 170], [1, 60]], armFar: [[0, 60], [0.34, 60], [0.6, 170], [1, 60]],
            legNear: [[0, 0], [0.34, 90], [0.56, 0], [1, 0]], legFar: [[0, 0], [0.34, 80], [0.56, 0], [1, 0]],
            ears: [[0, 0], [0.34, -60], [0.6, 60], [1, 0]]
        },
        Lose: {  // stamps angrily
            squash: [0.14, 0.05, 0.14, 0.05], lean: [10, 14], head: [-12, -6], ears: [-50, -40, -50, -40], armNear: [-40, -20],
            armFar: [-40, -20], legNear: [0, 36, 0, 0], legFar: [0, 0, 0, 36]
        }
    })

    component Leg: Part {
        y: 28
        BoxShape { at: "0,-8,0"; size: "20,24,20"; round: 9; color: veze.face }
        BoxShape { at: "6,-20,0"; size: "40,17,28"; round: 8; color: veze.shoe }
    }
    component Arm: Part {
        y: 58
        TubeShape { path: [[0,0,0],[4,-14,2],[10,-24,0]]; radii: [7,7,9]; color: veze.face }
    }

    Leg { z: 16; eulerRotation.z: veze.motion.legNear }
    Leg { z: -16; eulerRotation.z: veze.motion.legFar }
    Loader3D {
        position: "-4,62,0"
        eulerRotation.z: -veze.motion.ears * 0.25
        scale: Qt.vector3d(1, 1, 1).times(1 + veze._UseVezeSkill * (0.16 + 0.08 * Math.sin(veze.age * 40)))
        sourceComponent: veze.spikes
        PuffSource { on: veze._UseVezeSkill > 0; rate: 40; life: 0.25; size: 12; area: "50,50,40"; spread: "240,240,60"; color: "#fff6a8"; glow: 1 }
    }
    Part {
        id: head
        position: "8,58,0"
        eulerRotation.z: veze.motion.head
        BoxShape { at: "14,2,0"; size: "56,62,66"; round: 28; color: veze.face }
        TurnedShape { at: "40,-2,0"; turn: "0,0,-84"; profile: [[1,20],[7,16],[14,4],[16,-8],[1,-12]]; color: veze.face }
        BallShape { at: "60,0,0"; size: "14,13,14"; color: Look.ink; outlined: false }
        Eyes { x: 40; y: 14; apart: 17; size: 13; closed: veze.blinks }
        BallShape { at: "-4,34,22"; size: "18,22,12"; color: veze.face; twin: true }
    }
    Arm { z: 36; eulerRotation.z: veze.motion.armNear }
    Arm { z: -36; eulerRotation.z: veze.motion.armFar }
}
