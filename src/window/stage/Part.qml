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
        let toy = parent
        while (toy && !toy.material) toy = toy.parent
        if (toy) materials = [toy.material]
    }
}
