import QtQuick
import QtQuick3D
import Orvanta

// Shows in a loop how a runner meets an object of the level editor. `shows` consists of one of the
// `encounters` below and the name of the object's model: "leaps Spring".
ClipStage {
    id: scene
    property string shows

    readonly property real meetTime: 1.5  // seconds until the runner reaches the object

    // The fields that describe an encounter. All are optional. ClipStage explains keyframes.
    // runnerX, runnerY: keyframes of the runner's position, in cells
    // runnerDoes: keyframes of the runner's animation
    // height, size, rotation: the object's height above the ground in cells, its scale, and its angle in degrees
    // disappears: whether the object disappears when the runner reaches it
    // stopsRunner: whether the runner stops at the object
    // carriesRunner: whether the object is below the runner and moves with him
    readonly property var encounters: ({
        takes: { height: 0.5, disappears: true },
        breaks: { disappears: true, runnerDoes: [[0, "Run"], [1.4, "Hit"], [1.9, "Run"]] },
        hurts: {
            runnerY: [[0, 0], [1.5, 0], [1.8, 0.6], [2.1, 0], [3.4, 0]],
            runnerDoes: [[0, "Run"], [1.5, "Hit"], [2.2, "Run"]]
        },
        leaps: {
            runnerY: [[0, 0], [1.5, 0.1], [1.9, 1.3], [2.2, 1.5], [2.5, 1.3], [2.9, 0], [3.4, 0]],
            runnerDoes: [[0, "Run"], [1.5, "Jump"], [2.9, "Run"]]
        },
        speeds: { runnerX: [[0, -0.8], [1.5, -0.8], [2.1, 1], [2.7, 1], [3.4, -0.8]] },
        carries: { carriesRunner: true, runnerY: [[0, 0.9], [1.7, 1.3], [3.4, 0.9]], runnerDoes: [[0, "Idle"]] },
        ends: { height: 0, size: 0.74, rotation: 40, stopsRunner: true, runnerDoes: [[0, "Run"], [1.5, "Win"]] }
    })
    readonly property var encounter: encounters[shows.split(" ")[0]] ?? ({})
    readonly property real runnerX: between(encounter.runnerX ?? [[0, -0.8]], time)
    readonly property real runnerY: between(encounter.runnerY ?? [[0, 0]], time)
    readonly property var animation: last(encounter.runnerDoes ?? [[0, "Run"]], time)  // [start time, name]

    speed: encounter.carriesRunner ? 2 : encounter.stopsRunner && time > meetTime ? 0 : 5
    onShowsChanged: time = 0

    ClipRunner {
        asset: "Dozavi"
        age: scene.age
        x: 100 * scene.runnerX
        y: 100 * scene.runnerY
        does: scene.animation[1]
        since: does === "Run" || does === "Idle" ? scene.age : scene.time - scene.animation[0]
        seconds: does === "Run" ? 0.55 : 0.7
    }
    ClipThing {
        asset: scene.shows.split(" ")[1] ?? ""
        since: scene.encounter.disappears && scene.time > scene.meetTime ? -1 : scene.time
        readonly property real approachTime: scene.encounter.stopsRunner ? Math.min(scene.time, scene.meetTime) : scene.time
        readonly property real approachX: -0.8 + 5 * (scene.meetTime - approachTime)
        x: 100 * (scene.encounter.carriesRunner ? scene.runnerX : approachX)
        y: scene.encounter.carriesRunner ? 100 * (scene.runnerY - 0.5) : 100 * (scene.encounter.height ?? 0.2)
        scale: Qt.vector3d(1, 1, 1).times(scene.encounter.size ?? 1)
        eulerRotation.y: scene.encounter.rotation ?? 0
    }
}
