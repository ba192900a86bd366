import QtQuick
import QtQuick3D
import Orvanta

// The one material of the stage: painted plastic in soft light.
CustomMaterial {
    property real lineWidth: 3
    property real solid: 1                                      // less is drawn in dots
    property vector4d flash: Qt.vector4d(1, 1, 1, 0)            // a colour over all of it, and how much
    property vector4d lineColor: Daylight.amounts(Look.ink, 1)
    property vector4d sunDirection: Qt.vector4d(Daylight.sunDirection.x, Daylight.sunDirection.y, Daylight.sunDirection.z, 0)
    property vector4d sunLight: Daylight.amounts(Daylight.sun, 1)
    property vector4d skyLight: Daylight.amounts(Daylight.sky, 1)
    property vector4d groundLight: Daylight.amounts(Daylight.ground, 1)
    property vector4d haze: Daylight.amounts(Daylight.horizon, 1)
    property real hazeStart: Daylight.hazeStart * 100
    property real hazeLength: (Daylight.hazeEnd - Daylight.hazeStart) * 100

    shadingMode: CustomMaterial.Unshaded
    vertexShader: "toy.vert"
    fragmentShader: "toy.frag"
}
