import QtQuick
import QtQuick3D
import Orvanta

// The material of models, tiles and lines: painted plastic in soft light.
CustomMaterial {
    property real lineWidth: 3
    property bool scenery: false  // for ground and background: no highlights, which takes half the time
    property real shine: 0.3      // strength of highlights; metal and glass have 0.7
    property real solid: 1        // the opacity, which is drawn as a pattern of dots
    property vector4d flash: Qt.vector4d(1, 1, 1, 0)  // a colour that covers the model; w is its opacity
    property vector4d lineColor: Surroundings.colorVector(Look.ink, 1)
    property vector4d sunDirection: Qt.vector4d(Surroundings.sunDirection.x, Surroundings.sunDirection.y, Surroundings.sunDirection.z, 0)
    property vector4d sunLight: lightOf(Surroundings.sun)
    property vector4d skyLight: lightOf(Surroundings.sky)
    property vector4d groundLight: lightOf(Surroundings.ground)
    property vector4d haze: Surroundings.colorVector(Surroundings.horizon, 1)
    // A cell is 100.
    property real hazeStart: Surroundings.hazeStart * 100
    property real hazeLength: (Surroundings.hazeEnd - Surroundings.hazeStart) * 100

    shadingMode: CustomMaterial.Unshaded
    vertexShader: "toy.vert"
    fragmentShader: scenery ? "scenery.frag" : "toy.frag"

    function lightOf(color) { return Surroundings.colorVector(scenery ? Surroundings.shaded(color) : color, 1) }
}
