import QtQuick
import QtQuick3D
import Orvanta

// Shows in a loop how a runner meets an object of the level editor. `shows` consists of one of the `ways`
// below and the name of a model: "leaps Spring".
ClipStage {
    id: scene
    property string shows

    readonly property real meets: 1.5  // seconds until the runner reaches the object

    // Fields of a way:
    // x, y, does: keyframes of the runner's position in cells, and of its animation
    // high, size, turn: the object's height above the ground in cells, its scale, and its rotation in degrees
    // gone: the object disappears when the runner reaches it
    // stops: the runner stops there
    // under: the object carries the runner
    readonly property var ways: ({
        takes: { high: 0.5, gone: true },
        breaks: { gone: true, does: [[0, "Run"], [1.4, "Hit"], [1.9, "Run"]] },
        hurts: { y: [[0, 0], [1.5, 0], [1.8, 0.6], [2.1, 0], [3.4, 0]], does: [[0, "Run"], [1.5, "Hit"], [2.2, "Run"]] },
        leaps: { y: [[0, 0], [1.5, 0.1], [1.9, 1.3], [2.2, 1.5], [2.5, 1.3], [2.9, 0], [3.4, 0]], does: [[0, "Run"], [1.5, "Jump"], [2.9, "Run"]] },
        speeds: { x: [[0, -0.8], [1.5, -0.8], [2.1, 1], [2.7, 1], [3.4, -0.8]] },
        carries: { under: true, y: [[0, 0.9], [1.7, 1.3], [3.4, 0.9]], does: [[0, "Idle"]] },
        ends: { high: 0, size: 0.74, turn: 40, stops: true, does: [[0, "Run"], [1.5, "Win"]] }
    })
    readonly property var way: ways[shows.split(" ")[0]] ?? ({})
    readonly property real runnerX: between(way.x ?? [[0, -0.8]], time)
    readonly property real runnerY: between(way.y ?? [[0, 0]], time)
    readonly property var animation: last(way.does ?? [[0, "Run"]], time)

    speed: way.under ? 2 : way.stops && time > meets ? 0 : 5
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
        since: scene.way.gone && scene.time > scene.meets ? -1 : scene.time
        readonly property real approachTime: scene.way.stops ? Math.min(scene.time, scene.meets) : scene.time
        readonly property real approachX: -0.8 + 5 * (scene.meets - approachTime)
        x: 100 * (scene.way.under ? scene.runnerX : approachX)
        y: scene.way.under ? 100 * (scene.runnerY - 0.5) : 100 * (scene.way.high ?? 0.2)
        scale: Qt.vector3d(1, 1, 1).times(scene.way.size ?? 1)
        eulerRotation.y: scene.way.turn ?? 0
    }
}
