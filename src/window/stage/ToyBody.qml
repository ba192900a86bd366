import QtQuick3D
import Orvanta

// Draws a mesh that is made in C++, such as those of tiles and lines.
Model {
    materials: ToyMaterial { scenery: true }
}
