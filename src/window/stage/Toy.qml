import QtQuick
import QtQuick3D
import Orvanta

// The base of models. In its coordinates, x points to the right, y up and z towards the viewer. 100 is one
// cell, and (0, 0, 0) is the position of the model's object.
Node {
    id: toy

    default property alias content: body.data
    // The game sets `act` and `age` in each frame, and models use them for their movements. `act` is the state
    // of the animator.
    property var act: ({ clip: "", time: 0, lastClip: "", lastTime: 0, blend: 1 })
    // Seconds since the model appeared. The game can restart the model, for example when a switch is pressed.
    property real age: 0
    property bool mirrored: false  // set by the game if the scale is negative
    property alias body: body
    property alias lineWidth: material.lineWidth
    property color lineColor: Look.ink  // the colour of the outline, which shows who owns an effect
    property color _Ghost: "transparent"  // the colour over objects in the level editor that aren't placed yet
    property real _AfterImage: 0  // above 0 in the copies that a fast model leaves behind, up to 1 when they disappear
    readonly property vector4d afterImageFlash: Surroundings.colorVector(Look.panel, 0.5)
    readonly property real afterImageOpacity: 0.7 - 0.45 * _AfterImage

    readonly property ToyMaterial material: ToyMaterial {
        id: material
        lineColor: Surroundings.colorVector(toy.lineColor, 1)
        flash: toy._AfterImage ? toy.afterImageFlash : Surroundings.colorVector(toy._Ghost, toy._Ghost.a)
        solid: toy._AfterImage ? toy.afterImageOpacity : toy._Ghost.a > 0 ? 0.6 : 1
        // A mirrored model shows the viewer the back of its triangles.
        cullMode: toy.mirrored ? Material.FrontFaceCulling : Material.BackFaceCulling
    }

    Node { id: body; visible: !toy._AfterImage || Surroundings.rich }
}
