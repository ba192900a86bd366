import QtQuick
import QtQuick3D
import Orvanta

// A runner on a ClipStage, who faces right.
Node {
    id: runner
    property string asset
    property real age                   // the `age` of the ClipStage
    property string does: "Run"         // the name of the animation
    property real since: age            // seconds since the animation began
    property real seconds: 0.55         // duration of the animation
    property alias model: loader.item
    eulerRotation.y: -90
    Loader3D { id: loader; source: ModelFiles.find(runner.asset) }
    Binding { target: loader.item; property: "age"; value: runner.age }
    Binding { target: loader.item; property: "act"; value: ModelFiles.act(runner.does, runner.since / runner.seconds) }
    Binding { target: loader.item; property: "ground"; value: runner.y / 100 }
}
