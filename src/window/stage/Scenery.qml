import QtQuick
import QtQuick3D
import Orvanta

// The base of what stands far behind the track. Its shapes fill a width of `span`, which is
// repeated endlessly. They have no outlines, which are only for objects that matter in a race.
Toy {
    id: scenery

    property real span: 8000
    property real rises: 0.75  // the share of the camera's vertical movement that it follows

    default property alias shapes: scene.data
    material {
        scenery: true
        sunLight: Surroundings.farAway(Surroundings.morningSun)
        skyLight: Surroundings.farAway(Surroundings.sky)
        groundLight: Surroundings.farAway(Surroundings.ground)
    }

    Node {
        x: Math.round(Surroundings.eye.x / scenery.span) * scenery.span
        y: Surroundings.eye.y * scenery.rises
        Part {
            id: scene
            outlined: false
            scenery: true
            repeatEvery: scenery.span
        }
    }
}
