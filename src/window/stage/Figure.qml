import QtQuick
import QtQuick3D
import Orvanta

// A model of somebody who walks: drawn as if running to the right. In the game it turns to where its object faces,
// and always shows a little of its face.
Toy {
    property real showsFace: 32  // degrees

    body.eulerRotation.y: 90 - showsFace
}
