import QtQuick
import QtQuick3D
import Orvanta

// The pieces of a broken shield, which fly apart.
Toy {
    id: burst
    readonly property real progress: Math.min(burst.age / 0.5, 1)

    component Shard: Part {
        property real angle
        readonly property real far: 80 + 90 * Math.sqrt(burst.progress)
        visible: burst.progress < 1
        position: Qt.vector3d(-far * Math.sin(angle), 1.2 * far * Math.cos(angle) - 60 * burst.progress * burst.progress, 0)
        eulerRotation.z: angle * 57 + 260 * burst.progress
        scale: Qt.vector3d(1, 1, 1).times(1.01 - burst.progress * burst.progress)
        PlateShape { outline: [[-34,-6],[0,-14],[34,-6],[22,14],[-14,10]]; size: "0,0,10"; smooth: false; round: 2; color: "#8fd4ff"; glow: 0.6 }
    }

    Shard { angle: 0.2 }
    Shard { angle: 1.3 }
    Shard { angle: 2.5 }
    Shard { angle: 3.7 }
    Shard { angle: 5 }
    Node {
        PuffSource { burst: 14; life: 0.6; size: 16; area: "80,100,20"; spread: "240,240,30"; color: "#d8f1ff"; glow: 1 }
    }
}
