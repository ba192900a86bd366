import QtQuick
import QtQuick3D
import Orvanta

// The base of models that walk, which are drawn as if they ran to the right. In the game they turn with their
// object.
Toy {
    property real showsFace: 32  // degrees by which the model turns to the viewer while it runs to the right

    // 90 degrees turn the model's front from the right to the front of its object, which is at -z.
    body.eulerRotation.y: 90 - showsFace
}
