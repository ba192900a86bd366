import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Reru, the mushroom: a shy runner below a wide cap, which works as a parachute. His outline is an umbrella.
Runner {
    id: reru

    property color skin: "#ffeed2"
    property color boot: "#7a4a2b"
    property alias torso: torso
    property Component cap: Part {
        TurnedShape { profile: [[1,56],[26,53],[52,38],[70,12],[74,-4],[62,-12],[30,-6],[1,-4]]; color: Look.reru }
        BallShape { at: "8,50,12"; size: "36,14,34"; turn: "14,0,-6"; color: "#f4fbff"; outlined: false }
        BallShape { at: "46,30,34"; size: "24,26,24"; turn: "0,0,-40"; color: "#f4fbff"; outlined: false }
        BallShape { at: "-26,34,42"; size: "34,24,22"; turn: "40,0,0"; color: "#f4fbff"; outlined: false }
        BallShape { at: "16,14,64"; size: "26,20,12"; turn: "20,0,0"; color: "#f4fbff"; outlined: false }
        BallShape { at: "-50,24,-24"; size: "24,26,24"; color: "#f4fbff"; outlined: false }
        BallShape { at: "-58,14,16"; size: "18,22,22"; color: "#f4fbff"; outlined: false }
    }

    middle: 72
    blinkOffset: 0.6
    motion.amounts: ({ legNear: 0.9, legFar: 0.9, head: 1.4 })
    motion.own: ({
        Win: {  // sways, and peeps out from below the cap
            lean: [-12, 0, 12, 0], lift: [0, 14, 0, 14], squash: [0.1, -0.1, 0.1, -0.1], head: [10, -14, -10, -14],
            ears: [-30, 30, -30, 30], armNear: [110, 140, 110, 140], armFar: [140, 110, 140, 110], legNear: [0, 20, 0, 0],
            legFar: [0, 0, 0, 20]
        },
        Lose: {  // hides below the cap
            squash: [0.24, 0.2], head: [-22, -18], ears: [-60, -50], armNear: [60, 66], armFar: [60, 66], lean: [6, 4]
        }
    })

    component Leg: Part {
        y: 28
        BoxShape { at: "0,-10,0"; size: "20,26,20"; round: 10; color: reru.skin }
        BoxShape { at: "5,-20,0"; size: "34,17,26"; round: 8; color: reru.boot }
    }
    component Arm: Part {
        y: 62
        TubeShape { path: [[0,0,0],[0,-14,3],[2,-26,2]]; radii: [8,8,9]; color: reru.skin }
    }

    Leg { z: 14; eulerRotation.z: reru.motion.legNear }
    Leg { z: -14; eulerRotation.z: reru.motion.legFar }
    Part {
        id: torso
        BoxShape { at: "0,56,0"; size: "54,76,54"; round: 26; taper: 0.86; color: reru.skin }
        BoxShape { at: "0,30,0"; size: "64,26,64"; round: 13; color: reru.boot }
        BallShape { at: "26,56,22"; size: "8,8,12"; color: "#ff9f8a"; twin: true; outlined: false }
    }
    Eyes { x: 26; y: 68; apart: 13; size: 10; closed: reru.blinks }
    Loader3D {
        y: 88
        eulerRotation.z: 4 + reru.motion.head
        scale: Qt.vector3d(1 - reru.motion.ears * 0.002, 1 + reru.motion.ears * 0.004, 1 - reru.motion.ears * 0.002)
        sourceComponent: reru.cap
    }
    Arm { z: 30; eulerRotation.z: reru.motion.armNear }
    Arm { z: -30; eulerRotation.z: reru.motion.armFar }
}
