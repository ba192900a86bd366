import QtQuick
import QtQuick3D
import Orvanta

// The one material of the stage: painted plastic in soft light.
CustomMaterial {
    property real lineWidth: 3
    property bool scenery: false                                // ground and background: no gloss, half the work
    property real shine: 0.3                                    // plastic; metal and glass have 0.7
    property real solid: 1                                      // less is drawn in dots
    property vector4d flash: Qt.vector4d(1, 1, 1, 0)            // a colour over all of it, and how much
    property vector4d lineColor: Surroundings.amounts(Look.ink, 1)
    property vector4d sunDirection: Qt.vector4d(Surroundings.sunDirection.x, Surroundings.sunDirection.y, Surroundings.sunDirection.z, 0)
    property vector4d sunLight: lightOf(Surroundings.sun)
    property vector4d skyLight: lightOf(Surroundings.sky)
    property vector4d groundLight: lightOf(Surroundings.ground)
    property vector4d haze: Surroundings.amounts(Surroundings.horizon, 1)
    property real hazeStart: Surroundings.hazeStart * 100
    property real hazeLength: (Surroundings.hazeEnd - Surroundings.hazeStart) * 100

    shadingMode: CustomMaterial.Unshaded
    vertexShader: "toy.vert"
    fragmentShader: scenery ? "scenery.frag" : "toy.frag"

    function lightOf(color) { return Surroundings.amounts(scenery ? Surroundings.shaded(color) : color, 1) }
}
