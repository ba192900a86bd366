import QtQuick
import QtQuick3D
import Orvanta

// A small animated scene, shown in a loop, that explains something such as the use of an item. The background
// scrolls by, so that the runners stay in view.
Item {
    id: stage
    property bool playing: false
    property real length: 3.4                        // of the loop, in seconds
    property real speed: 7                           // of the runners, in cells per second
    property real time: 0                            // seconds since the loop began
    property real age: 0                             // seconds for which the stage has been playing
    property real ran: 0                             // the distance that the runners have run, in cells
    readonly property real cell: height / 3.8        // size of a cell in points
    property alias track: flat.data                  // items behind the runners
    default property alias runners: world.data

    // Animations are described by keyframes of time and value: [[0, 1], [2, 3]] goes from 1 to 3 in 2
    // seconds. `last` returns the latest keyframe that has been reached, `between` the interpolated value.
    function last(keyframes, time) { return keyframes.filter(keyframe => keyframe[0] <= time).pop() }
    function between(keyframes, time) {
        const [fromTime, from] = last(keyframes, time)
        const next = keyframes.find(keyframe => keyframe[0] > time)
        if (!next) return from
        const [toTime, to] = next
        return from + (to - from) * (time - fromTime) / (toTime - fromTime)
    }

    FrameAnimation {
        running: stage.playing && stage.visible
        onTriggered: {
            stage.age += frameTime
            stage.time = (stage.time + frameTime) % stage.length
            stage.ran += frameTime * stage.speed
        }
    }

    Item {
        anchors.fill: parent
        clip: true
        Rectangle {
            anchors.fill: parent
            gradient: Gradient {
                GradientStop { position: 0; color: "#6cc4f5" }
                GradientStop { position: 0.8; color: "#dff5ff" }
            }
        }
        component Passing: Item {  // repeats along the track, and moves slower if it is farther away
            required property int index
            property real every       // the distance from one copy to the next, in cells
            property real slowness: 1 // how many times slower than the ground it moves
            x: ((index * every - stage.ran / slowness % every) - every / 2) * stage.cell
        }
        Repeater {
            model: 6
            Passing {
                every: 2.6
                slowness: 5
                Rectangle { y: stage.height - 1.9 * stage.cell; width: 3.4 * stage.cell; height: width; radius: width / 2; color: "#a8e0b8" }
            }
        }
        Rectangle { y: stage.height - 0.62 * stage.cell; width: parent.width; height: stage.cell; color: "#62c46f" }
        Repeater {
            model: 10
            Passing {
                every: 1.6
                Rectangle { y: stage.height - 0.5 * stage.cell; width: 0.8 * stage.cell; height: 0.12 * stage.cell; radius: height / 2; color: "#8fe08a" }
            }
        }
        Item { id: flat; anchors.fill: parent }
    }

    View3D {
        anchors.fill: parent
        enabled: false  // leaves touches to the item that contains the stage
        renderMode: View3D.Offscreen
        environment: SceneEnvironment {
            backgroundMode: SceneEnvironment.Transparent
            antialiasingMode: Surroundings.fine ? SceneEnvironment.MSAA : SceneEnvironment.NoAA
            antialiasingQuality: SceneEnvironment.High
        }
        PerspectiveCamera {
            // the ground is half a cell above the lower edge
            position: Qt.vector3d(0, 140, 190 / Math.tan(fieldOfView * Math.PI / 360))
            fieldOfView: 24
            clipNear: 20
        }
        Node { id: world }
    }

    Rectangle {  // covers the corners, so that they look round
        anchors { fill: parent; margins: -20 }
        radius: 46
        color: "transparent"
        border { color: Look.panel; width: 20 }
    }
}
