import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Rings that shrink towards Doze in their middle while her skill makes others dance.
Toy {
    id: dance
    // Grows in the first quarter of a second, and shrinks again until 1.4 seconds have passed.
    readonly property real grown: Math.min(dance.age * 4, 1) * Math.min(1, Math.max(0.01, (1.4 - dance.age) * 5))

    component Wave: Part {
        property real start
        readonly property real progress: (dance.age * 0.9 + start) % 1
        scale: Qt.vector3d(1.02 - progress, 1.02 - progress, 1).times(dance.grown + 0.01)
        RingShape { reach: 240; thick: 13; color: Look.doze; glow: 0.6; outlined: false }
    }

    Wave { z: -60 }
    Wave { z: -60; start: 0.5 }
    Part {
        eulerRotation.z: dance.age * 70
        scale: Qt.vector3d(1, 1, 1).times(dance.grown + 0.01)
        BallShape { at: "250,0,0"; size: "44,44,12"; color: Look.gold }
        BallShape { at: "-125,216,0"; size: "44,44,12"; color: Look.gold }
        BallShape { at: "-125,-216,0"; size: "44,44,12"; color: Look.gold }
        SpotShape { at: "250,0,7"; reach: 11; color: Look.ink }
        SpotShape { at: "-125,216,7"; reach: 11; color: Look.ink }
        SpotShape { at: "-125,-216,7"; reach: 11; color: Look.ink }
    }
    Node {
        PuffSource { rate: 34; life: 0.9; size: 14; area: "220,180,30"; speed: "0,50,0"; spread: "40,40,10"; color: "#ffd0e6"; glow: 1 }
    }
}
