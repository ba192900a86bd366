import QtQuick
import QtQuick3D
import Orvanta

// The base of loot boxes, with the movements of all of them. Each box draws its body, and a lid that lies on
// it at the height `rim` and flies off.
Toy {
    id: box
    default property alias parts: trunk.data
    property alias lid: cover.data
    property real rim: 100
    property real floats: 0  // height above the ground at which the box hovers

    readonly property Motion motion: Motion {
        act: box.act
        names: "lift squash lean turn lid flip gone"
        circles: "turn"
        clips: ({
            BoxAppear: {
                lift: [[0, 620], [0.42, 0], [0.62, 46], [0.8, 0], [1, 0]],
                squash: [[0, -0.25], [0.4, -0.25], [0.46, 0.42], [0.62, -0.1], [0.8, 0.18], [0.92, -0.04], [1, 0]],
                lean: [[0, 16], [0.4, 10], [0.62, -6], [0.82, 0], [1, 0]],
                lid: [[0, 0], [0.44, 0], [0.56, 34], [0.72, 0], [0.84, 10], [1, 0]]
            },
            BoxIdle: {  // the content rattles
                squash: [0, 0.03, 0.05, 0.03, 0, 0.02, 0.05, 0.1, -0.04, 0.06, -0.04, 0.05, -0.02, 0],
                lean: [0, 0, 0, 0, 0, 0, 0, 5, -6, 6, -5, 4, -2, 0],
                lid: [0, 0, 0, 0, 0, 0, 0, 4, 20, 3, 16, 2, 8, 0]
            },
            BoxRoll: {  // the box trembles before its tier is decided
                squash: [[0, 0], [0.3, 0.3], [0.86, 0.46], [1, -0.3]],
                lean: [[0, 0], [0.2, 5], [0.3, -6], [0.4, 7], [0.5, -8], [0.6, 9], [0.7, -9], [0.8, 9], [0.88, 0], [1, 0]],
                lift: [[0, 0], [0.88, 0], [1, 60]],
                lid: [[0, 0], [0.4, 6], [0.6, 0], [0.7, 8], [0.8, 0], [1, 0]]
            },
            BoxClimb: {  // the box reaches the next tier
                lift: [[0, 60], [0.3, 100], [0.62, 0], [0.76, 14], [0.88, 0], [1, 0]],
                turn: [[0, -540], [0.56, 0], [1, 0]],
                squash: [[0, -0.3], [0.3, -0.16], [0.58, -0.2], [0.66, 0.36], [0.8, -0.08], [1, 0]],
                lid: [[0, 0], [0.62, 0], [0.74, 24], [0.88, 0], [1, 0]]
            },
            BoxStay: {  // the box keeps its tier
                lift: [[0, 60], [0.2, 70], [0.5, 0], [1, 0]],
                squash: [[0, -0.3], [0.2, -0.1], [0.52, 0.34], [0.7, 0.2], [1, 0]],
                lean: [[0, 0], [0.5, 0], [0.64, 5], [0.8, -3], [1, 0]]
            },
            BoxOpen: {
                squash: [[0, 0], [0.34, 0.5], [0.5, -0.34], [0.7, 0.14], [0.86, -0.04], [1, 0]],
                lift: [[0, 0], [0.4, 0], [0.56, 44], [0.72, 0], [1, 0]],
                lid: [[0, 0], [0.36, 0], [1, 760]], flip: [[0, 0], [0.36, 0], [1, 420]]
            },
            BoxGive: {
                lid: [[0, 1000], [1, 1000]], squash: [[0, 0], [0.25, 0.3], [0.5, -0.16], [0.75, 0.06], [1, 0]]
            },
            BoxEmpty: { lid: [1000, 1000], squash: [0, 0.03] },
            BoxDisappear: { lid: [[0, 1000], [1, 1000]], squash: [[0, 0], [0.3, 0.3], [1, -0.4]], gone: [[0, 0], [0.3, 0], [1, 1]] }
        })
    }

    Node {
        y: 20 + box.motion.lift + box.floats * (1 + 0.25 * Math.sin(box.age * 2.4))
        eulerRotation: Qt.vector3d(9, -24 + box.motion.turn, 0)  // turned so that the top and one side are visible
        scale: Qt.vector3d(1, 1, 1).times(Math.max(1 - box.motion.gone, 0.01))
        Node {
            eulerRotation.z: box.motion.lean
            scale: Qt.vector3d(1 + box.motion.squash * 0.6, 1 - box.motion.squash, 1 + box.motion.squash * 0.6)
            Node { id: trunk }
            Node {
                id: cover
                visible: box.motion.lid < 740  // from there on, it is above the picture
                position: Qt.vector3d(box.motion.lid * 0.35 * (box.motion.flip ? 1 : 0), box.rim + box.motion.lid, 0)
                eulerRotation.z: -box.motion.flip
            }
        }
    }
    Shade {
        y: 1
        size: 230 / (1 + (box.motion.lift + box.floats) * 0.006) * (1 - box.motion.gone) + 1
    }
}
