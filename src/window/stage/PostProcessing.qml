import QtQuick
import QtQuick3D
import Orvanta

// Applies EditValues to the finished picture.
Effect {
    id: effect
    required property EditValues values

    // The shaders use these properties by their names.
    property vector4d tint: Surroundings.colorVector(values.color, Math.pow(2, values.exposure))
    property real contrast: values.contrast
    property real brightness: values.brightness
    property real saturation: values.saturation
    property real gammaExponent: 1 / Math.max(1 + values.gamma, 0.1)
    property real sharpness: values.sharpness
    property real fishEyeDistortion: values.fishEyeDistortion
    property real lensDistortion: values.lensDistortion
    property real colorOffset: values.offset
    property real glitchAmount: values.glitchAmount
    property vector4d vignette: Surroundings.colorVector(values.vignetteColor, values.vignetteAmount)
    property real vignetteSoftness: Math.max(values.vignetteSoftness, 0.001)
    property vector4d bloomTint: Surroundings.colorVector(values.bloomColor, values.bloom ? values.bloomAmount : 0)
    property real bloomThreshold: values.bloomThreshold
    property real bloomSoftness: Math.max(values.bloomSoftness, 0.01)
    property real blurStep: 2 * values.bloomDiffuse  // distance between the pixels that the blur mixes
    property real lutAmount: values.sourceLut != "" ? values.lutAmount : 0
    property TextureInput lut: TextureInput { texture: Texture { source: effect.values.sourceLut; tilingModeHorizontal: Texture.ClampToEdge; tilingModeVertical: Texture.ClampToEdge } }
    property TextureInput blurredBrightParts: TextureInput { texture: Texture {} }
    // Quick 3D can't handle textures that are destroyed together with their inputs.
    Component.onDestruction: lut.texture = blurredBrightParts.texture = null

    component SmallBuffer: Buffer { format: Buffer.RGBA8; textureFilterOperation: Buffer.Linear; textureCoordOperation: Buffer.ClampToEdge; sizeMultiplier: 0.25 }
    SmallBuffer { id: brightParts; name: "bright" }
    SmallBuffer { id: halfBlurred; name: "wide" }

    Pass { id: findBrightParts; shaders: Shader { stage: Shader.Fragment; shader: "bright.frag" } output: brightParts }
    Pass { id: blurAcross; shaders: Shader { stage: Shader.Fragment; shader: "across.frag" } commands: BufferInput { buffer: brightParts } output: halfBlurred }
    Pass { id: blurDown; shaders: Shader { stage: Shader.Fragment; shader: "down.frag" } commands: BufferInput { buffer: halfBlurred } output: brightParts }
    Pass { id: editWithBloom; shaders: Shader { stage: Shader.Fragment; shader: "edited.frag" } commands: BufferInput { buffer: brightParts; sampler: "blurredBrightParts" } }
    Pass { id: edit; shaders: Shader { stage: Shader.Fragment; shader: "edited.frag" } }
    passes: values.bloom ? [findBrightParts, blurAcross, blurDown, editWithBloom] : [edit]
}
