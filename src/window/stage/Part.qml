import QtQuick
import QtQuick3D
import Orvanta

// A part of a Toy that moves as a whole. It contains shapes, which become one mesh, and other parts, which
// move with it.
Model {
    id: part

    property alias outlined: mesh.outlined
    property alias scenery: mesh.scenery
    property alias repeatEvery: mesh.repeatEvery
    property alias row: mesh.row

    geometry: PartGeometry { id: mesh; shapesOf: part }
    Component.onCompleted: {
        let ancestor = parent
        while (ancestor && !ancestor.material) ancestor = ancestor.parent  // only a Toy has this property
        if (ancestor) materials = [ancestor.material]
    }
}
