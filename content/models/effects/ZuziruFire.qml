import QtQuick
import QtQuick3D
import Orvanta

// A fire on the track, as long as nobody puts it out.
Toy {
    id: fire
    property real dissolved: 0  // 1 when it has burnt down
    readonly property real grown: Math.min(fire.age * 5, 1) * (1 - fire.dissolved)

    component Flame: Part {
        property real start
        property real tall: 1
        scale: Qt.vector3d(1, 1, 1).times(fire.grown * tall + 0.01).plus(Qt.vector3d(0, 0.12 * fire.grown * Math.sin(fire.age * 15 + start), 0))
        eulerRotation.z: 7 * Math.sin(fire.age * 8 + start)
        TurnedShape { profile: [[1,88],[6,70],[18,46],[29,20],[28,4],[1,0]]; color: "#ff5a1f"; glow: 0.7 }
        TurnedShape { at: "0,2,22"; profile: [[1,48],[6,34],[13,16],[12,2],[1,0]]; color: "#ffd83d"; glow: 1; twin: true; outlined: false }
    }

    Node {
        y: -50
        Flame { x: -42; start: 1; tall: 0.8 }
        Flame { start: 3; tall: 1.15 }
        Flame { x: 42; start: 5; tall: 0.75 }
        Node {
            y: 70
            PuffSource { on: fire.dissolved < 0.5; rate: 9; life: 0.7; size: 12; area: "50,10,10"; speed: "0,90,0"; spread: "30,30,10"; color: "#ffb31f"; glow: 1 }
        }
    }
}
