import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Dozavi, the ram: as wide as she is tall, with big horns. Her outline is a square.
Runner {
    id: dozavi

    property color coat: Look.dozavi
    property color horn: "#ffe9c9"
    property color face: "#ffd3a8"
    property color boot: "#5b2a3c"
    property alias torso: torso
    property alias head: head

    middle: 66
    motion.amounts: ({ legNear: 0.8, legFar: 0.8, lift: 0.8, lean: 1.2 })
    motion.own: ({
        Win: {  // butts into the air and stamps her feet
            lean: [[0, 0], [0.2, -24], [0.36, 30], [0.5, 4], [0.64, -18], [0.8, 26], [1, 0]],
            head: [[0, 0], [0.2, 24], [0.36, -34], [0.5, 0], [0.64, 20], [0.8, -30], [1, 0]],
            lift: [[0, 0], [0.2, 0], [0.3, 26], [0.42, 0], [0.64, 0], [0.74, 26], [0.86, 0], [1, 0]],
            squash: [[0, 0], [0.2, 0.12], [0.3, -0.14], [0.44, 0.2], [0.64, 0.12], [0.74, -0.14], [0.88, 0.2], [1, 0]],
            armNear: [[0, 60], [0.3, 150], [0.5, 60], [0.74, 150], [1, 60]],
            armFar: [[0, 60], [0.3, 150], [0.5, 60], [0.74, 150], [1, 60]]
        },
        Lose: {  // scrapes the ground with a hoof
            legNear: [0, -46, 20, -46, 20, 0], head: [-16, -24, -10, -24, -10, -16], lean: [4, 10, 6, 10, 6, 4],
            armNear: [-24, -24], armFar: [24, 24]
        }
    })

    component Leg: Part {
        y: 34
        BoxShape { at: "0,-14,0"; size: "30,34,30"; round: 14; color: dozavi.coat }
        BoxShape { at: "5,-25,0"; size: "42,20,34"; round: 10; color: dozavi.boot }
    }
    component Arm: Part {
        y: 72
        BoxShape { at: "0,-15,0"; size: "25,42,25"; round: 12; color: dozavi.coat }
        BallShape { at: "2,-36,0"; size: "33,33,33"; color: dozavi.boot }
    }

    Leg { x: -2; z: 22; eulerRotation.z: dozavi.motion.legNear }
    Leg { x: -2; z: -22; eulerRotation.z: dozavi.motion.legFar }
    Part {
        id: torso
        BoxShape { at: "0,72,0"; size: "104,92,92"; round: 40; color: dozavi.coat }
        BoxShape { at: "34,66,0"; size: "50,52,68"; round: 21; color: dozavi.face; outlined: false }
        BallShape { at: "-50,58,0"; size: "30,30,30"; color: dozavi.face }
        BallShape { at: "60,56,0"; size: "20,15,26"; color: "#ff8f7a"; outlined: false }
    }
    Eyes { x: 57; y: 76; apart: 19; size: 13; closed: dozavi.blinks }
    Part {
        id: head
        y: 104
        eulerRotation.z: dozavi.motion.head
        BoxShape { at: "0,2,0"; size: "72,26,64"; round: 13; color: "#fff4e2" }
        TubeShape { path: [[12,2,26],[2,18,42],[-20,16,52],[-32,-4,56],[-20,-24,59],[0,-22,62],[6,-8,64]]; radii: [14,14,13,11,9,6,3]; color: dozavi.horn; twin: true }
    }
    Arm { x: -4; z: 50; eulerRotation.z: dozavi.motion.armNear }
    Arm { x: -4; z: -50; eulerRotation.z: dozavi.motion.armFar }
}
