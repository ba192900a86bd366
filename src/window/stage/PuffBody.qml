import QtQuick3D
import Orvanta

// Draws the particles of all models. Their mesh is made in C++.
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
