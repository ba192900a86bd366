import QtQuick
import QtQuick3D
import Orvanta

// Somebody on a ClipStage, who runs to the right.
Node {
    id: runner
    property string asset
    property real age                   // the stage's
    property string does: "Run"
    property real since: age            // it began
    property real seconds: 0.55         // that it takes
    property alias model: loader.item
    eulerRotation.y: -90
    Loader3D { id: loader; source: ModelFiles.find(runner.asset) }
    Binding { target: loader.item; property: "age"; value: runner.age }
    Binding { target: loader.item; property: "act"; value: ModelFiles.act(runner.does, runner.since / runner.seconds) }
    Binding { target: loader.item; property: "ground"; value: runner.y / 100 }
}
