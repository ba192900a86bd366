import QtQuick
import QtQuick3D
import Orvanta

// The window onto the world. The stage moves the camera and fills the world.
View3D {
    id: view

    property alias world: world
    property bool smoothEdges: false
    property vector3d eyePlace
    property quaternion eyeTurn
    property real fieldOfView: 40
    property real flatHeight: 0  // of what a camera without perspective sees; 0 for one with it

    onEyePlaceChanged: Surroundings.eye = eyePlace
    onSmoothEdgesChanged: Surroundings.smoothEdges = smoothEdges

    anchors.fill: parent
    visible: !Surroundings.cover?.hidesStage
    // Drawn straight into the window it takes half the work; only a picture of its own gets smooth edges.
    renderMode: smoothEdges ? View3D.Offscreen : View3D.Underlay
    environment: SceneEnvironment {
        antialiasingMode: view.smoothEdges ? SceneEnvironment.MSAA : SceneEnvironment.NoAA
        antialiasingQuality: SceneEnvironment.High
    }
    camera: flatHeight > 0 ? flatEye : eye

    PerspectiveCamera {
        id: eye
        position: view.eyePlace
        rotation: view.eyeTurn
        fieldOfView: view.fieldOfView
        clipNear: 20
        clipFar: 60000
    }
    OrthographicCamera {
        id: flatEye
        position: view.eyePlace
        rotation: view.eyeTurn
        horizontalMagnification: Math.max(view.height, 1) / Math.max(view.flatHeight, 1)
        verticalMagnification: horizontalMagnification
        clipNear: 20
        clipFar: 60000
    }
    Sky { eye: view.eyePlace }
    Node { id: world }
}
