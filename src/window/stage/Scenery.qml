import QtQuick
import QtQuick3D
import Orvanta

// The base of what stands far behind the track. Its shapes fill a width of `span`, and are repeated endlessly.
// They have no outlines, which are only for objects that matter in a race.
Toy {
    id: scenery

    property real span: 8000
    property real rises: 0.75  // the share of the camera's vertical movement that the scenery follows

    default property alias shapes: scene.data
    material {
        scenery: true
        sunLight: Surroundings.lightOnLandscape(Surroundings.morningSun)
        skyLight: Surroundings.lightOnLandscape(Surroundings.sky)
        groundLight: Surroundings.lightOnLandscape(Surroundings.ground)
    }

    Node {
        // Jumps by whole spans, which isn't visible, so that the camera never gets past the copies at the sides.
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
