import QtQuick
import QtQuick3D
import Orvanta

// A model. What is drawn in it stands as it is seen in the game: x to the right, y up, z towards the viewer; 100 is
// one cell, and (0, 0, 0) the place of its object.
Node {
    id: toy

    default property alias content: body.data
    // Numbers that are the model's own to tell: an animated thing follows `act`, a restless one `age`.
    property var act: ({ clip: "", time: 0, lastClip: "", lastTime: 0, blend: 1 })
    property real age: 0         // seconds since it appeared
    property bool mirrored: false
    property alias body: body
    property alias lineWidth: material.lineWidth
    property color lineColor: Look.ink  // the game sets it to show whose something is
    property color _Ghost: "transparent"  // over what isn't there yet, in the level editor
    property real _AfterImage: 0  // how much of a picture that it has left behind has faded
    readonly property vector4d pale: Surroundings.amounts(Look.panel, 0.5)
    readonly property real faded: 0.7 - 0.45 * _AfterImage

    readonly property ToyMaterial material: ToyMaterial {
        id: material
        lineColor: Surroundings.amounts(toy.lineColor, 1)
        flash: toy._AfterImage ? toy.pale : Surroundings.amounts(toy._Ghost, toy._Ghost.a)
        solid: toy._AfterImage ? toy.faded : toy._Ghost.a > 0 ? 0.6 : 1
        cullMode: toy.mirrored ? Material.FrontFaceCulling : Material.BackFaceCulling
    }

    Node { id: body; visible: !toy._AfterImage || Surroundings.rich }
}
