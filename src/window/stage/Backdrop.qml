import QtQuick
import QtQuick3D
import Orvanta

// What lies behind the track, drawn once over `span` and repeated without end. It has no lines around it: only what
// matters in play has.
Toy {
    id: backdrop

    property real span: 8000
    property real rises: 0.75  // how much of the camera's climb it follows
    property var sun           // colours, unless they are those of the morning in Surroundings
    property var zenith
    property var horizon
    Component.onCompleted: Surroundings.backdrop = backdrop
    onVisibleChanged: if (visible) Surroundings.backdrop = backdrop  // the model is kept for the next level like it

    default property alias scenery: scene.data
    material.scenery: true

    Node {
        x: Math.round(Surroundings.eye.x / backdrop.span) * backdrop.span
        y: Surroundings.eye.y * backdrop.rises
        Part {
            id: scene
            outlined: false
            scenery: true
            repeatEvery: backdrop.span
        }
    }
}
