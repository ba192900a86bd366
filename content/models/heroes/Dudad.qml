import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Dudad, the woodpecker, with a large beak. His outline is a triangle.
Runner {
    id: dudad

    property color coat: Look.dudad
    property color beak: "#ffb21f"
    property color belly: "#fff1cf"
    property color wing: "#178a52"
    property color leg: beak
    property alias torso: torso
    property alias head: head
    property alias legNear: legNear
    property Component crest: Part {
        PlateShape { size: "0,0,13"; outline: [[22,-8],[12,22],[2,10],[-12,32],[-18,14],[-38,26],[-34,4],[-22,-10]]; round: 5; color: "#f2413a" }
    }

    middle: 74
    blinkOffset: 1.7
    motion.amounts: ({ lean: 0.9, ears: 1.2 })
    motion.own: ({
        Win: {  // drums with the beak
            lean: [0, 34, 0, 34, 0, 34, 0, -10], head: [8, -24, 8, -24, 8, -24, 8, 20], ears: [0, 30, 0, 30, 0, 30, 0, -40],
            armNear: [20, 60, 20, 60, 20, 60, 20, 150], armFar: [20, 60, 20, 60, 20, 60, 20, 150], lift: [0, 0, 0, 0, 0, 0, 0, 40]
        },
        Lose: {  // pecks at the ground
            lean: [30, 34, 30, 34, 10, 4, 10, 30], head: [-20, -44, -20, -44, 0, 14, 0, -20], armNear: [-16, -10], armFar: [-10, -16]
        }
    })

    component Leg: Part {
        y: 42
        BoxShape { at: "0,-14,0"; size: "11,36,11"; round: 5; color: dudad.leg }
        BoxShape { at: "9,-34,0"; size: "38,11,24"; round: 5; color: dudad.leg }
    }
    component Wing: Part {
        y: 82
        PlateShape { at: "-8,-18,0"; size: "0,0,11"; outline: [[16,20],[-6,26],[-26,14],[-38,-8],[-34,-24],[-12,-16],[10,-4]]; round: 4; color: dudad.wing }
    }

    Leg { id: legNear; x: -4; z: 14; eulerRotation.z: dudad.motion.legNear }
    Leg { x: -4; z: -14; eulerRotation.z: dudad.motion.legFar }
    Part {
        id: torso
        TurnedShape { at: "-6,78,0"; turn: "0,0,-78"; profile: [[1,58],[18,50],[32,34],[41,12],[42,-10],[34,-32],[18,-46],[1,-50]]; color: dudad.coat }
        BoxShape { at: "4,62,0"; size: "58,44,58"; round: 21; color: dudad.belly; outlined: false }
        PlateShape { at: "-58,70,0"; size: "0,0,20"; outline: [[16,14],[-14,30],[-44,34],[-34,18],[-48,8],[-32,-2],[-36,-14],[12,-10]]; round: 5; color: dudad.wing }
    }
    Part {
        id: head
        position: "26,92,0"
        eulerRotation.z: dudad.motion.head
        BallShape { at: "2,10,0"; size: "64,60,62"; color: dudad.coat }
        BoxShape { at: "16,8,0"; size: "36,32,56"; round: 15; color: dudad.belly; outlined: false }
        TurnedShape { at: "30,4,0"; turn: "0,0,-96"; profile: [[1,66],[5,56],[11,26],[16,2],[12,-8],[1,-10]]; color: dudad.beak }
        Eyes { x: 29; y: 21; apart: 20; size: 14; closed: dudad.blinks }
        Loader3D {
            position: "-4,36,0"
            eulerRotation.z: 8 - dudad.motion.ears * 0.7
            sourceComponent: dudad.crest
        }
    }
    Wing { z: 38; eulerRotation.z: dudad.motion.armNear * 0.8 }
    Wing { z: -38; eulerRotation.z: dudad.motion.armFar * 0.8 }
}
