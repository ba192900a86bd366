import QtQuick
import QtQuick3D
import Orvanta

// The base of models. In its coordinates, x points to the right, y up and z towards the viewer. 100 is one
// cell, and (0, 0, 0) is the position of the model's object.
Node {
    id: toy

    default property alias content: body.data
    // The game sets `act` and `age` in each frame. Models can use them for their movements: `act` is the
    // state of the animator.
    property var act: ({ clip: "", time: 0, lastClip: "", lastTime: 0, blend: 1 })
    property real age: 0         // seconds since it appeared
    property bool mirrored: false
    property alias body: body
    property alias lineWidth: material.lineWidth
    property color lineColor: Look.ink  // of the outline; that of an effect shows its owner
    property color _Ghost: "transparent"  // covers objects in the level editor that aren't placed yet
    property real _AfterImage: 0  // above 0 in copies that a fast model leaves behind; 1 means faded
    readonly property vector4d pale: Surroundings.colorVector(Look.panel, 0.5)
    readonly property real faded: 0.7 - 0.45 * _AfterImage

    readonly property ToyMaterial material: ToyMaterial {
        id: material
        lineColor: Surroundings.colorVector(toy.lineColor, 1)
        flash: toy._AfterImage ? toy.pale : Surroundings.colorVector(toy._Ghost, toy._Ghost.a)
        solid: toy._AfterImage ? toy.faded : toy._Ghost.a > 0 ? 0.6 : 1
        cullMode: toy.mirrored ? Material.FrontFaceCulling : Material.BackFaceCulling
    }

    Node { id: body; visible: !toy._AfterImage || Surroundings.rich }
}
