import QtQuick
import QtQuick3D
import QtQuick3D.Effects
import Orvanta

// The 3D view of the world. The class Stage sets its properties and adds the objects to `world`.
View3D {
    id: view

    property alias world: world
    property int quality: 0  // a StageQuality
    readonly property bool fine: quality > 0
    readonly property bool rich: quality > 1
    readonly property bool covered: Surroundings.cover?.hidesStage ?? false
    // Null if the picture needs no post-processing, which saves its costs.
    readonly property EditValues editValues: fine ? Surroundings.editsFor(quality) : null
    property vector3d cameraPosition
    property quaternion cameraRotation
    property real fieldOfView: 40
    property real orthographicHeight: 0  // the visible height; 0 means a perspective camera

    onCameraPositionChanged: Surroundings.eye = cameraPosition
    onFineChanged: Surroundings.fine = fine
    onRichChanged: Surroundings.rich = rich

    anchors.fill: parent
    // An Underlay is drawn even if it isn't visible, so the nodes in it are hidden instead.
    visible: !covered || renderMode === View3D.Underlay
    // An Underlay is drawn directly into the window, which takes half the time. Antialiasing and scaling need
    // a texture (Offscreen).
    renderMode: fine || Look.stretched ? View3D.Offscreen : View3D.Underlay
    environment: SceneEnvironment {
        antialiasingMode: view.fine ? SceneEnvironment.MSAA : SceneEnvironment.NoAA
        antialiasingQuality: [0, SceneEnvironment.Medium, SceneEnvironment.High, SceneEnvironment.VeryHigh][view.quality]
        effects: {
            const chosen = []
            if (view.editValues?.blur) chosen.push(blur)
            if (view.editValues) chosen.push(postProcessing)
            if (view.rich && Surroundings.panes > 0) chosen.push(firstGlassBlur, secondGlassBlur)
            return chosen
        }
    }
    EditValues { id: noEdits }
    PostProcessing { id: postProcessing; values: view.editValues ?? noEdits }
    GaussianBlur { id: blur; amount: postProcessing.values.blurAmount }
    // Blurs the stage behind glass in two steps. A single stronger blur would leave a pattern of dots.
    GaussianBlur { id: firstGlassBlur; amount: 3 }
    GaussianBlur { id: secondGlassBlur; amount: 1 }
    camera: orthographicHeight > 0 ? orthographicCamera : perspectiveCamera

    PerspectiveCamera {
        id: perspectiveCamera
        position: view.cameraPosition
        rotation: view.cameraRotation
        fieldOfView: view.fieldOfView
        clipNear: 20
        clipFar: 60000
    }
    OrthographicCamera {
        id: orthographicCamera
        position: view.cameraPosition
        rotation: view.cameraRotation
        horizontalMagnification: Math.max(view.height, 1) / Math.max(view.orthographicHeight, 1)
        verticalMagnification: horizontalMagnification
        clipNear: 20
        clipFar: 60000
    }
    Node {
        visible: !view.covered
        Sky { eye: view.cameraPosition }
        Node { id: world }
    }
}
