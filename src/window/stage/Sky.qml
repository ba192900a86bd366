import QtQuick
import QtQuick3D
import Orvanta

// Fills what nothing else covers.
Model {
    property vector3d eye

    source: "#Rectangle"
    // Opaque things are drawn from near to far: this one last, and only where it shows.
    position: Qt.vector3d(eye.x, eye.y, eye.z - 50000)
    materials: CustomMaterial {
        property vector4d zenith: Surroundings.amounts(Surroundings.zenith, 1)
        property vector4d horizon: Surroundings.amounts(Surroundings.horizon, 1)

        shadingMode: CustomMaterial.Unshaded
        cullMode: Material.NoCulling
        vertexShader: "sky.vert"
        fragmentShader: "sky.frag"
    }
}
