import QtQuick3D

Model {
    materials: CustomMaterial {
        // Thin ones let what is behind them through.
        sourceBlend: CustomMaterial.SrcAlpha
        destinationBlend: CustomMaterial.OneMinusSrcAlpha
        shadingMode: CustomMaterial.Unshaded
        vertexShader: "puff.vert"
        fragmentShader: "puff.frag"
    }
}
