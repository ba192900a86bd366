import QtQuick
import QtQuick3D
import Orvanta

// What stands far behind the track, drawn once over `span` and repeated without end. It has no lines around it: only
// what matters in play has.
Toy {
    id: scenery

    property real span: 8000
    property real rises: 0.75  // how much of the camera's climb it follows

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
