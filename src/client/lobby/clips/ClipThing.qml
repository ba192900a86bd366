import QtQuick
import QtQuick3D
import Orvanta

// A model on a ClipStage that isn't a runner. Its animation starts when it appears.
Node {
    id: thing
    property string asset
    property real since                 // seconds since it appeared; hidden if negative
    property alias model: loader.item
    visible: since >= 0
    Loader3D { id: loader; source: thing.visible ? ModelFiles.find(thing.asset) : "" }
    Binding { target: loader.item; property: "age"; value: Math.max(thing.since, 0) }
}
