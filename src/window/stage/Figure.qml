import QtQuick
import QtQuick3D
import Orvanta

// The base of models that walk, which are drawn as if they ran to the right. In the game they turn with their
// object.
Toy {
    property real showsFace: 32  // degrees by which it turns to the viewer while it runs to the right

    body.eulerRotation.y: 90 - showsFace
}
