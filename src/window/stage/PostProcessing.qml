import QtQuick
import QtQuick3D
import Orvanta

// Applies EditValues to the finished picture.
Effect {
    id: edited
    required property EditValues values

    property vector4d tint: Surroundings.amounts(values.color, Math.pow(2, values.exposure))
    property vector4d tone: Qt.vector4d(values.contrast, values.brightness, values.saturation, 1 / Math.max(1 + values.gamma, 0.1))
    property vector4d lens: Qt.vector4d(values.fishEyeDistortion, values.lensDistortion, values.offset, values.glitchAmount)
    property vector4d vignette: Surroundings.amounts(values.vignetteColor, values.vignetteAmount)
    property vector4d shine: Surroundings.amounts(values.bloomColor, values.bloom ? values.bloomAmount : 0)
    property vector4d limits: Qt.vector4d(values.bloomThreshold, Math.max(values.bloomSoftness, 0.01), 2 * values.bloomDiffuse, values.sharpness)
    property real vignetteSoftness: Math.max(values.vignetteSoftness, 0.001)
    property real lutAmount: values.sourceLut != "" ? values.lutAmount : 0
    property TextureInput lut: TextureInput { texture: Texture { source: edited.values.sourceLut; tilingModeHorizontal: Texture.ClampToEdge; tilingModeVertical: Texture.ClampToEdge } }
    property TextureInput shining: TextureInput { texture: Texture {} }
    // Quick 3D can't handle textures that are destroyed together with their inputs.
    Component.onDestruction: lut.texture = shining.texture = null

    component Small: Buffer { format: Buffer.RGBA8; textureFilterOperation: Buffer.Linear; textureCoordOperation: Buffer.ClampToEdge; sizeMultiplier: 0.25 }
    Small { id: bright; name: "bright" }
    Small { id: wide; name: "wide" }

    Pass { id: pick; shaders: Shader { stage: Shader.Fragment; shader: "bright.frag" } output: bright }
    Pass { id: across; shaders: Shader { stage: Shader.Fragment; shader: "across.frag" } commands: BufferInput { buffer: bright } output: wide }
    Pass { id: down; shaders: Shader { stage: Shader.Fragment; shader: "down.frag" } commands: BufferInput { buffer: wide } output: bright }
    Pass { id: join; shaders: Shader { stage: Shader.Fragment; shader: "edited.frag" } commands: BufferInput { buffer: bright; sampler: "shining" } }
    Pass { id: plain; shaders: Shader { stage: Shader.Fragment; shader: "edited.frag" } }
    passes: values.bloom ? [pick, across, down, join] : [plain]
}
