import QtQuick
import QtQuick3D
import Orvanta

// A ring that runs outwards and bends what is seen through it.
Model {
    id: wave
    required property real age  // that of its model
    property real lasts: 0.45
    property real reach: 260
    readonly property real share: Math.min(age / lasts, 1)

    visible: Surroundings.rich && share < 1
    source: "#Rectangle"
    scale: Qt.vector3d(1, 1, 1).times(2 * reach / 100 * (0.15 + 0.85 * (1 - Math.pow(1 - share, 2))))
    materials: CustomMaterial {
        readonly property real strongest: 0.03  // of the screen
        property real bend: strongest * (1 - wave.share)

        shadingMode: CustomMaterial.Unshaded
        cullMode: Material.NoCulling
        vertexShader: "wave.vert"
        fragmentShader: "wave.frag"
    }
}
