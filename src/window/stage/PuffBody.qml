import QtQuick3D
import Orvanta

Model {
    visible: Surroundings.dusty
    materials: CustomMaterial {
        // Particles get more transparent with their age.
        sourceBlend: CustomMaterial.SrcAlpha
        destinationBlend: CustomMaterial.OneMinusSrcAlpha
        shadingMode: CustomMaterial.Unshaded
        vertexShader: "puff.vert"
        fragmentShader: "puff.frag"
    }
}
