import QtQuick
import QtQuick3D
import Orvanta

// A model of the stage in a screen. It moves as it does there; only its dust and sparks stay away.
Item {
    id: picture
    property string asset             // "Zivor"
    property string clip: "Idle"      // what it does ...
    property real clipSeconds: 1.6    // ... in this time
    property bool loops: true
    property real turn: 0             // degrees about the vertical axis; a runner faces us at -148
    property real tallness: 2.7       // cells from the item's lower edge, where the model stands, to the upper one
    property alias model: loader.item // to set what it has of its own
    signal finished                   // at the end of a clip that doesn't loop

    function play(name, seconds) { clip = name; clipSeconds = seconds; restart() }
    function restart() { clock.since = 0; clock.start() }

    onClipChanged: restart()

    View3D {
        anchors.fill: parent
        enabled: false  // touches go to what it stands in
        renderMode: View3D.Offscreen
        environment: SceneEnvironment {
            backgroundMode: SceneEnvironment.Transparent
            antialiasingMode: Surroundings.fine ? SceneEnvironment.MSAA : SceneEnvironment.NoAA
            antialiasingQuality: SceneEnvironment.High
        }
        PerspectiveCamera {
            readonly property real away: picture.tallness * 50 / Math.tan(fieldOfView * Math.PI / 360)
            position: Qt.vector3d(0, picture.tallness * 50 - 8, away)  // its line stands below its feet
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
        Binding { target: loader.item; property: "act"; value: ModelFiles.act(picture.clip, clock.since / picture.clipSeconds) }
    }
    FrameAnimation {
        id: clock
        property real age: 0
        property real since: 0
        running: picture.visible
        onTriggered: {
            age += frameTime
            const ends = !picture.loops && since < picture.clipSeconds && since + frameTime >= picture.clipSeconds
            since = picture.loops ? since + frameTime : Math.min(since + frameTime, picture.clipSeconds)
            if (ends) picture.finished()
        }
    }
}
