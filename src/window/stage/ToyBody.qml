import QtQuick3D
import Orvanta

// What the stage makes a mesh for: tiles, lines.
Model {
    property real lineWidth: 2.5

    materials: ToyMaterial { lineWidth: parent.lineWidth }
}
