import QtQuick3D
import Orvanta

Model {
    visible: Surroundings.dusty
    materials: CustomMaterial {
        // Thin ones let what is behind them through.
        sourceBlend: CustomMaterial.SrcAlpha
        destinationBlend: CustomMaterial.OneMinusSrcAlpha
        shadingMode: CustomMaterial.Unshaded
        vertexShader: "puff.vert"
        fragmentShader: "puff.frag"
    }
}
