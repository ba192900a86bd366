import QtQuick
import QtQuick3D
import Orvanta

// Shows an animated model of the stage in a screen, without its dust and sparks.
Item {
    id: picture
    property string asset             // "Zivor"
    property string clip: "Idle"      // the animation that is played
    property real clipSeconds: 1.6    // its duration
    property bool loops: true
    property real turn: 0             // degrees about the vertical axis; at -148 a runner faces the player
    property real heightInCells: 2.7  // of the item; the model stands at its lower edge
    property alias model: loader.item // for properties that only this model has
    signal finished                   // a clip that doesn't loop has ended

    function play(name, seconds) { clip = name; clipSeconds = seconds; restart() }
    function restart() { clock.clipAge = 0; clock.start() }

    onClipChanged: restart()

    View3D {
        anchors.fill: parent
        enabled: false  // lets touches through
        renderMode: View3D.Offscreen
        environment: SceneEnvironment {
            backgroundMode: SceneEnvironment.Transparent
            antialiasingMode: Surroundings.fine ? SceneEnvironment.MSAA : SceneEnvironment.NoAA
            antialiasingQuality: SceneEnvironment.High
        }
        PerspectiveCamera {
            readonly property real halfHeight: picture.heightInCells * 50  // a cell is 100
            readonly property real distance: halfHeight / Math.tan(fieldOfView * Math.PI / 360)
            // A bit lower than the middle, so that the outline below the feet is visible.
            position: Qt.vector3d(0, halfHeight - 8, distance)
            fieldOfView: 24
            clipNear: 20
        }
        Node {
            eulerRotation.y: picture.turn
            Loader3D {
                id: loader
                source: ModelFiles.find(picture.asset)
            }
        }
        Binding { target: loader.item; property: "age"; value: clock.age }
        Binding { target: loader.item; property: "act"; value: ModelFiles.act(picture.clip, clock.clipAge / picture.clipSeconds) }
    }
    FrameAnimation {
        id: clock
        property real age: 0      // of the model, in seconds
        property real clipAge: 0  // seconds since the clip began
        running: picture.visible
        onTriggered: {
            age += frameTime
            const newClipAge = clipAge + frameTime
            const clipEnds = !picture.loops && clipAge < picture.clipSeconds && newClipAge >= picture.clipSeconds
            clipAge = picture.loops ? newClipAge : Math.min(newClipAge, picture.clipSeconds)
            if (clipEnds) picture.finished()
        }
    }
}
