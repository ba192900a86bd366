import QtQuick
import QtQuick3D
import QtQuick3D.Effects
import Orvanta

// The window onto the world. The stage moves the camera and fills the world.
View3D {
    id: view

    property alias world: world
    property int quality: 0  // a StageQuality
    readonly property bool fine: quality > 0
    readonly property bool rich: quality > 1
    readonly property bool covered: Surroundings.cover?.hidesStage ?? false
    readonly property EditValues editValues: fine ? Surroundings.editsFor(quality) : null  // costs nothing without
    property vector3d eyePlace
    property quaternion eyeTurn
    property real fieldOfView: 40
    property real flatHeight: 0  // of what a camera without perspective sees; 0 for one with it

    onEyePlaceChanged: Surroundings.eye = eyePlace
    onFineChanged: Surroundings.fine = fine
    onRichChanged: Surroundings.rich = rich

    anchors.fill: parent
    visible: !covered || renderMode === View3D.Underlay  // which nobody tells to stop: it gets an empty world
    // Drawn straight into the window it takes half the work; only a picture of its own gets smooth edges, or is stretched.
    renderMode: fine || Look.stretched ? View3D.Offscreen : View3D.Underlay
    environment: SceneEnvironment {
        antialiasingMode: view.fine ? SceneEnvironment.MSAA : SceneEnvironment.NoAA
        antialiasingQuality: [0, SceneEnvironment.Medium, SceneEnvironment.High, SceneEnvironment.VeryHigh][view.quality]
        effects: (view.editValues ? edited.values.blur ? [blurred, edited] : [edited] : [])
            .concat(view.rich && Surroundings.panes > 0 ? [glass, clearGlass] : [])
    }
    EditValues { id: untouched }
    PostProcessing { id: edited; values: view.editValues ?? untouched }
    GaussianBlur { id: blurred; amount: edited.values.blurAmount }
    // One alone, as strong as both, would leave a pattern of dots.
    GaussianBlur { id: glass; amount: 3 }
    GaussianBlur { id: clearGlass; amount: 1 }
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
    Node {
        visible: !view.covered
        Sky { eye: view.eyePlace }
        Node { id: world }
    }
}
