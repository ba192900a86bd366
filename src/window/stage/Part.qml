import QtQuick
import QtQuick3D
import Orvanta

// A part of a Toy that moves as a whole. It contains shapes, which become one mesh, and other parts, which
// move with it.
Model {
    id: part

    property alias outlined: solid.outlined
    property alias scenery: solid.scenery
    property alias repeatEvery: solid.repeatEvery
    property alias row: solid.row

    geometry: Solid { id: solid; of: part }
    Component.onCompleted: {
        let toy = parent
        while (toy && !toy.material) toy = toy.parent
        if (toy) materials = [toy.material]
    }
}
