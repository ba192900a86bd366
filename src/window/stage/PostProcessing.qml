import QtQuick
import QtQuick3D
import Orvanta

// Applies EditValues to the finished picture.
Effect {
    id: effect
    required property EditValues values

    property vector4d tint: Surroundings.colorVector(values.color, Math.pow(2, values.exposure))
    property vector4d tone: Qt.vector4d(values.contrast, values.brightness, values.saturation, 1 / Math.max(1 + values.gamma, 0.1))
    property vector4d lens: Qt.vector4d(values.fishEyeDistortion, values.lensDistortion, values.offset, values.glitchAmount)
    property vector4d vignette: Surroundings.colorVector(values.vignetteColor, values.vignetteAmount)
    property vector4d shine: Surroundings.colorVector(values.bloomColor, values.bloom ? values.bloomAmount : 0)
    property vector4d limits: Qt.vector4d(values.bloomThreshold, Math.max(values.bloomSoftness, 0.01), 2 * values.bloomDiffuse, values.sharpness)
    property real vignetteSoftness: Math.max(values.vignetteSoftness, 0.001)
    property real lutAmount: values.sourceLut != "" ? values.lutAmount : 0
    property TextureInput lut: TextureInput { texture: Texture { source: effect.values.sourceLut; tilingModeHorizontal: Texture.ClampToEdge; tilingModeVertical: Texture.ClampToEdge } }
    property TextureInput shining: TextureInput { texture: Texture {} }
    // Quick 3D can't handle textures that are destroyed together with their inputs.
    Component.onDestruction: lut.texture = shining.texture = null

    component SmallBuffer: Buffer { format: Buffer.RGBA8; textureFilterOperation: Buffer.Linear; textureCoordOperation: Buffer.ClampToEdge; sizeMultiplier: 0.25 }
    SmallBuffer { id: brightParts; name: "bright" }
    SmallBuffer { id: halfBlurred; name: "wide" }

    Pass { id: findBrightParts; shaders: Shader { stage: Shader.Fragment; shader: "bright.frag" } output: brightParts }
    Pass { id: blurAcross; shaders: Shader { stage: Shader.Fragment; shader: "across.frag" } commands: BufferInput { buffer: brightParts } output: halfBlurred }
    Pass { id: blurDown; shaders: Shader { stage: Shader.Fragment; shader: "down.frag" } commands: BufferInput { buffer: halfBlurred } output: brightParts }
    Pass { id: editWithBloom; shaders: Shader { stage: Shader.Fragment; shader: "edited.frag" } commands: BufferInput { buffer: brightParts; sampler: "shining" } }
    Pass { id: edit; shaders: Shader { stage: Shader.Fragment; shader: "edited.frag" } }
    passes: values.bloom ? [findBrightParts, blurAcross, blurDown, editWithBloom] : [edit]
}
