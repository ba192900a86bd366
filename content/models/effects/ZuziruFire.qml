import QtQuick
import QtQuick3D
import Orvanta

// The fire that Zuziru leaves on the track.
Toy {
    id: fire
    property real dissolved: 0  // from 0, burning, to 1, burnt down
    readonly property real grown: Math.min(fire.age * 5, 1) * (1 - fire.dissolved) + 0.01

    component Flame: TurnedShape {
        smooth: false
        profile: [[1,88],[7,68],[18,46],[27,26],[29,12],[22,1],[1,0]]
        colors: ["#ffa31f", "#ff5a1f", "#e8301f"]
        glow: 0.7
    }
    component Core: TurnedShape {
        smooth: false
        profile: [[1,48],[6,34],[13,16],[12,2]]
        color: "#ffd83d"
        glow: 1
        twin: true
        outlined: false
    }
    component Flicker: Part {
        property real start
        property real tall: 1
        scale: Qt.vector3d(1, tall + 0.14 * Math.sin(fire.age * 15 + start), 1).times(fire.grown)
        eulerRotation.z: 5 * Math.sin(fire.age * 8 + start)
    }

    Node {
        y: -50
        Flicker {
            tall: 1.1
            Flame {}
            Core { at: "0,2,22" }
        }
        Flicker {
            start: 3
            tall: 0.75
            Flame { at: "-40,0,-4" }
            Flame { at: "42,0,-4" }
            Core { at: "-40,2,18" }
            Core { at: "42,2,18" }
        }
        Node {
            y: 70
            PuffSource { on: fire.dissolved < 0.5; rate: 9; life: 0.7; size: 12; area: "50,10,10"; speed: "0,90,0"; spread: "30,30,10"; color: "#ffb31f"; glow: 1 }
        }
    }
}
