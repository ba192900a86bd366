import QtQuick3D
import Orvanta

// What the stage makes a mesh for: tiles, lines.
Model {
    materials: ToyMaterial { scenery: true }
}
