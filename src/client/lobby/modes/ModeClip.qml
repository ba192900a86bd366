import QtQuick
import QtQuick3D
import Orvanta

// Shows in a loop what a mode is about. `shows` is the name of one of the `stories`.
ClipStage {
    id: scene
    property string shows

    // The fields that describe a story. ClipStage explains keyframes. x is in cells from the middle,
    // y in cells above the ground.
    // runners: with keyframes of their position (x, y) and of their animation (does)
    // things: objects with their scale (size) and angle in degrees (turn). Some have keyframes of their position
    // (x, y). Others stand on the track, and pass the runners: [time, x] is when and where (passes).
    // stops: the time at which the runners stop running
    // zone: keyframes of the position of the dead zone's border
    // clock: whether the time is shown
    // gaps: whether pieces of the ground fall down
    // best: the time that suits best for a still picture
    readonly property var stories: ({
        mode_main: { best: 2.1, zone: [[0, -2.1], [1.6, -2.1], [2.6, -0.8], [3.4, -0.8], [4, -2.1]], runners: [
            { asset: "Zivor", x: [[0, 1.5], [2, 1.7], [4, 1.5]] },
            { asset: "Veze", x: [[0, 0.3], [2, 0.2], [4, 0.3]] },
            { asset: "Dozavi", x: [[0, -1.1], [1.4, -1.2], [2.6, -2.4], [3.4, -4], [3.41, -1.1], [4, -1.1]],
              does: [[0, "Run"], [1.4, "Hit"], [2, "Groggy"], [3.4, "Run"]] }] },
        mode_timeattack: { best: 1.25, clock: true, stops: 3, runners: [
            { asset: "Reru", x: [[0, -1.4], [3, -0.2], [4, -0.2]], y: [[0, 0], [1, 0], [1.35, 0.9], [1.7, 0], [4, 0]],
              does: [[0, "Run"], [1, "Jump"], [1.7, "Run"], [3, "Win"]] }],
            things: [{ asset: "BoxObstacle", passes: [1.35, 0] }, { asset: "GoalArea", passes: [2.95, 0], size: 0.74, turn: 40 }] },
        mode_goal: { best: 3.4, stops: 3, runners: [
            { asset: "Dudad", x: [[0, -1.6], [1.6, -0.8], [3, 0.1], [4, 0.1]], does: [[0, "Run"], [3, "Win"]] },
            { asset: "Doze", x: [[0, 0.3], [1.6, -0.2], [3, -1.2], [4, -1.2]], does: [[0, "Run"], [3.1, "Lose"]] },
            { asset: "Zuziru", x: [[0, -0.6], [3, -2.3], [4, -2.3]], does: [[0, "Run"], [3.2, "Lose"]] }],
            things: [{ asset: "GoalArea", passes: [2.95, 0], size: 0.74, turn: 40 }] },
        mode_crownchaser: { best: 1.6, runners: [
            { asset: "Ravazo", x: [[0, 1.1], [1.5, 0.7], [2.2, -0.6], [3.6, -1], [4, 1.1]], does: [[0, "Run"], [1.5, "Hit"], [2, "Run"]] },
            { asset: "Zivor", x: [[0, -1], [1.5, -0.5], [2.4, 1.1], [3.6, 1.3], [4, -1]], does: [[0, "Run"], [1.3, "Skill1"], [1.8, "Run"]] }],
            things: [{ asset: "Crown", x: [[0, 1.1], [1.5, 0.7], [2.1, 0.5], [2.4, 1.1], [3.6, 1.3], [4, 1.1]],
                       y: [[0, 2.15], [1.5, 2.15], [1.8, 2.7], [2.2, 2.3], [4, 2.3]] }] },
        mode_fallingsky: { best: 2.2, gaps: true, runners: [
            { asset: "Veze", x: [[0, 1.4], [4, 1.4]], y: [[0, 0], [1.2, 0], [1.6, 0.9], [2, 0], [4, 0]], does: [[0, "Run"], [1.2, "Jump"], [2, "Run"]] },
            { asset: "Dozavi", x: [[0, -0.7], [2, -0.7], [2.5, -1.2], [3.4, -1.2], [4, -0.7]],
              y: [[0, 0], [2, 0], [2.5, -1], [3, -4], [3.5, -4], [3.51, 0], [4, 0]], does: [[0, "Run"], [2, "Fall"], [3.5, "Run"]] }] }
    })
    readonly property var story: shows ? stories[shows] : ({ runners: [] })
    readonly property real best: story.best ?? 0  // used by the gallery

    length: 4
    speed: time < (story.stops ?? length) ? 5 : 0
    onShowsChanged: time = 0

    track: [
        Repeater {  // the ground that falls down
            model: scene.story.gaps ? 3 : 0
            Rectangle {
                required property int index
                readonly property real fallen: Math.max(0, scene.time - 1.4 - 0.25 * index)
                x: scene.width / 2 + (-1.9 + 0.8 * index) * scene.cell
                y: scene.height - 0.62 * scene.cell
                width: 0.8 * scene.cell
                height: scene.cell
                visible: fallen > 0 && scene.time < 3.6
                color: "#3d6f8f"
                Rectangle { y: parent.fallen * parent.fallen * 6 * scene.cell; width: parent.width - 4; height: 0.3 * scene.cell; radius: 6; color: "#62c46f" }
            }
        },
        Rectangle {  // the dead zone
            width: scene.story.zone ? scene.width / 2 + scene.between(scene.story.zone, scene.time) * scene.cell : 0
            height: scene.height
            color: Qt.alpha(Look.danger, 0.75)
            Rectangle { anchors.right: parent.right; width: Math.min(10, parent.width); height: parent.height; color: Look.danger }
        },
        BigLabel {
            visible: scene.story.clock ?? false
            x: (scene.width - width) / 2
            y: 0.2 * scene.cell
            size: 0.55 * scene.cell
            color: scene.time < 3 ? Look.textOnColor : Look.gold
            text: Math.min(scene.time, 3).toFixed(2)
        }
    ]

    Repeater3D {
        model: scene.story.runners
        ClipRunner {
            required property var modelData
            readonly property var act: scene.last(modelData.does ?? [[0, "Run"]], scene.time)
            asset: modelData.asset
            age: scene.age
            x: 100 * scene.between(modelData.x, scene.time)
            y: 100 * scene.between(modelData.y ?? [[0, 0]], scene.time)
            does: act[1]
            since: does === "Run" ? scene.age : scene.time - act[0]
            seconds: does === "Run" ? 0.55 : 0.7
        }
    }
    Repeater3D {
        model: scene.story.things ?? []
        ClipThing {
            required property var modelData
            asset: modelData.asset
            since: scene.time
            x: 100 * (modelData.passes ? modelData.passes[1] + 5 * (modelData.passes[0] - Math.min(scene.time, scene.story.stops))
                                       : scene.between(modelData.x, scene.time))
            y: 100 * scene.between(modelData.y ?? [[0, 0]], scene.time)
            scale: Qt.vector3d(1, 1, 1).times(modelData.size ?? 1)
            eulerRotation.y: modelData.turn ?? 0
        }
    }
}
