import QtQuick
import QtQuick3D
import Orvanta

// A piece of a toy that moves as one: the shapes in it, and further parts that hang on it.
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
