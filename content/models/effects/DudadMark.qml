import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Dudad's mark: a flying beak until it hits an agent, then a target above that agent's head.
Toy {
    id: mark
    property real marked: 0  // 1 once it has hit an agent; set by the game
    readonly property real grown: Math.min(mark.age * 9, 1)

    Part {
        visible: !mark.marked
        x: 60 * mark.grown
        scale: Qt.vector3d(mark.grown + 0.01, mark.grown + 0.01, 1)
        TurnedShape { turn: "0,0,-90"; smooth: false; profile: [[1,86],[10,60],[22,20],[28,0],[20,-10]]; color: "#ffb21f"; glow: 0.6 }
        TubeShape { path: [[-70,54,0],[-14,40,0],[10,0,0],[-14,-40,0],[-70,-54,0]]; radii: [1,7,10,7,1]; color: Look.dudad; glow: 0.6 }
    }
    Part {
        visible: mark.marked > 0
        y: 8 * Math.sin(mark.age * 8)
        eulerRotation.z: mark.age * 90
        RingShape { reach: 40; thick: 7; color: Look.dudad; glow: 0.7 }
        SpikeShape { angle: 0; from: 34; reach: -26; color: "#ffb21f" }
        SpikeShape { angle: 120; from: 34; reach: -26; color: "#ffb21f" }
        SpikeShape { angle: 240; from: 34; reach: -26; color: "#ffb21f" }
    }
    Part {
        visible: mark.marked > 0
        y: 8 * Math.sin(mark.age * 8)
        SpotShape { reach: 11; color: "#f2413a"; glow: 0.7 }
    }
}
