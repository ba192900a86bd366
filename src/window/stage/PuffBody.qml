import QtQuick3D

Model {
    materials: CustomMaterial {
        shadingMode: CustomMaterial.Unshaded
        vertexShader: "puff.vert"
        fragmentShader: "puff.frag"
    }
}
