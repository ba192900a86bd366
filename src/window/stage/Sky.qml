import QtQuick
import QtQuick3D
import Orvanta

// The sky behind all other objects.
Model {
    property vector3d eye  // the position of the camera

    source: "#Rectangle"
    // Opaque objects are drawn from near to far. At this distance, the sky is drawn last, and only where
    // nothing covers it.
    position: Qt.vector3d(eye.x, eye.y, eye.z - 50000)
    materials: CustomMaterial {
        property vector4d zenith: Surroundings.colorVector(Surroundings.zenith, 1)
        property vector4d horizon: Surroundings.colorVector(Surroundings.horizon, 1)

        shadingMode: CustomMaterial.Unshaded
        cullMode: Material.NoCulling
        vertexShader: "sky.vert"
        fragmentShader: "sky.frag"
    }
}
