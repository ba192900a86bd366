import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Veze's storm: lightning in all directions.
Toy {
    id: storm
    readonly property real grown: Math.min(storm.age * 8, 1)
    readonly property int beat: Math.floor(storm.age * 14)  // changes 14 times a second, and makes the lightning jump

    component Bolt: Part {
        property int direction  // in degrees
        eulerRotation.z: direction + 47 * (storm.beat % 3)
        scale: Qt.vector3d(1, 1, 1).times(storm.grown * (0.86 + 0.14 * ((storm.beat + direction) % 2)) + 0.01)
        TubeShape { path: [[70,0,0],[140,34,0],[190,-22,0],[270,26,0],[345,0,0]]; radii: [4,13,13,11,1]; color: Look.gold; glow: 0.9 }
    }

    Part {
        eulerRotation.z: -storm.age * 260
        scale: Qt.vector3d(storm.grown + 0.01, storm.grown + 0.01, 1)
        TubeShape { path: [[340,0,0],[240,240,0],[0,340,0],[-240,240,0]]; radii: [1,12,18,1]; color: Look.veze; glow: 0.5 }
        TubeShape { path: [[-340,0,0],[-240,-240,0],[0,-340,0],[240,-240,0]]; radii: [1,12,18,1]; color: Look.veze; glow: 0.5 }
    }
    Bolt {}
    Bolt { direction: 120 }
    Bolt { direction: 240 }
    Node {
        PuffSource { rate: 40; life: 0.3; size: 16; area: "300,260,30"; spread: "200,200,20"; color: "#fff6a8"; glow: 1 }
    }
}
