import QtQuick
import QtQuick3D
import Orvanta

// A ring that grows and distorts what is behind it, as in an explosion.
Model {
    id: wave
    required property real age  // that of its model, in seconds
    property real duration: 0.45  // seconds
    property real reach: 260
    readonly property real share: Math.min(age / duration, 1)

    visible: Surroundings.rich && share < 1
    source: "#Rectangle"
    scale: Qt.vector3d(1, 1, 1).times(2 * reach / 100 * (0.15 + 0.85 * (1 - Math.pow(1 - share, 2))))
    materials: CustomMaterial {
        // How far the background is moved at most, as a share of the screen.
        readonly property real strongest: 0.03
        property real bend: strongest * (1 - wave.share)

        shadingMode: CustomMaterial.Unshaded
        cullMode: Material.NoCulling
        vertexShader: "wave.vert"
        fragmentShader: "wave.frag"
    }
}
