import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The blast behind a runner who is thrown forward. The flight points towards the viewer in the model; the
// game turns the model into the runner's direction.
Toy {
    id: blast
    readonly property real progress: Math.min(blast.age / 0.45, 1)

    component Ring: Part {
        property real far
        property real wide
        visible: blast.progress < 1
        z: -far * Math.sqrt(blast.progress)
        scale: Qt.vector3d(1, 1, 1).times(wide * (0.4 + 0.6 * Math.sqrt(blast.progress)) * (1.01 - Math.pow(blast.progress, 3)))
        RingShape { reach: 80; thick: 8; color: Look.gold; glow: 0.8 }
    }

    Ring { far: 40; wide: 0.6 }
    Ring { far: 130; wide: 1 }
    Node {
        PuffSource { burst: 16; life: 0.5; size: 34; area: "14,14,10"; speed: "0,0,-380"; spread: "110,110,200"; drag: 0.97; color: Look.dust }
    }
}
