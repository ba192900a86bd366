import QtQuick
import QtQuick3D
import Orvanta

// Anything else on a ClipStage. It begins when it is seen.
Node {
    id: thing
    property string asset
    property real since                 // below 0 it isn't there
    property alias model: loader.item
    visible: since >= 0
    Loader3D { id: loader; source: thing.visible ? ModelFiles.find(thing.asset) : "" }
    Binding { target: loader.item; property: "age"; value: Math.max(thing.since, 0) }
}
