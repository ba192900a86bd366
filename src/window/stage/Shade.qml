import QtQuick
import QtQuick3D
import Orvanta

// A soft, round shadow below a model.
Model {
    property real size: 100

    source: "#Rectangle"
    eulerRotation.x: -90
    scale: Qt.vector3d(size / 100, size / 130, 1)
    materials: CustomMaterial {
        property vector4d ink: Surroundings.colorVector(Look.ink, 0.45)

        shadingMode: CustomMaterial.Unshaded
        sourceBlend: CustomMaterial.SrcAlpha
        destinationBlend: CustomMaterial.OneMinusSrcAlpha
        cullMode: Material.NoCulling
        vertexShader: "shade.vert"
        fragmentShader: "shade.frag"
    }
}
