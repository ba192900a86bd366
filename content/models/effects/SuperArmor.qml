import QtQuick
import Orvanta
import Orvanta.Models

// A wheel of spikes around a runner.
Toy {
    id: armor
    readonly property real grown: Math.min(armor.age * 5, 1)

    component Spike: SpikeShape { from: 96 }

    Part {
        scale: Qt.vector3d(armor.grown, armor.grown, armor.grown)
        eulerRotation.z: -armor.age * 140
        RingShape { reach: 90; thick: 8; color: Look.bad }
        Spike { angle: 0 }
        Spike { angle: 45 }
        Spike { angle: 90 }
        Spike { angle: 135 }
        Spike { angle: 180 }
        Spike { angle: 225 }
        Spike { angle: 270 }
        Spike { angle: 315 }
    }
}
