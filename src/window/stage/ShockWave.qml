import QtQuick
import QtQuick3D
import Orvanta

// A ring that grows and distorts what is behind it, as in an explosion.
Model {
    id: wave
    required property real age  // the age of the model that contains the ring, in seconds
    property real duration: 0.45  // seconds
    property real reach: 260      // the radius at the end
    readonly property real progress: Math.min(age / duration, 1)
    // From 0.15 to 1: the ring grows fast at first, then slower.
    readonly property real relativeRadius: 0.15 + 0.85 * (1 - Math.pow(1 - progress, 2))

    visible: Surroundings.rich && progress < 1
    source: "#Rectangle"  // its size is 100
    scale: Qt.vector3d(1, 1, 1).times(2 * reach / 100 * relativeRadius)
    materials: CustomMaterial {
        // How far the ring moves the background, as a share of the screen: at first, and now.
        readonly property real strongest: 0.03
        property real bend: strongest * (1 - wave.progress)

        shadingMode: CustomMaterial.Unshaded
        cullMode: Material.NoCulling
        vertexShader: "wave.vert"
        fragmentShader: "wave.frag"
    }
}
