import QtQuick
import QtQuick3D
import Orvanta

// A whirlwind of mushroom caps and spores around Reru.
Toy {
    id: whirl
    // Grows at the start, and shrinks again until 0.6 seconds have passed.
    readonly property real grown: Math.min(whirl.age * 8, 1) * Math.min(1, Math.max(0.01, (0.6 - whirl.age) * 9))

    component Cap: TurnedShape {
        smooth: false
        profile: [[1,30],[17,27],[30,17],[38,2],[33,-5],[12,-6],[13,-32],[1,-34]]
        color: Look.reru
    }
    component Round: Node {
        id: round
        property real start
        property real reach: 1
        default property alias shapes: turning.data
        eulerRotation.x: 14
        scale: Qt.vector3d(1, 1, 1).times(whirl.grown * reach + 0.01)
        Part {
            id: turning
            eulerRotation.y: round.start + whirl.age * 620
        }
    }

    Round {
        y: 90; start: 40
        Cap { at: "184,0,0"; turn: "0,0,-30" }
        Cap { at: "-92,0,159"; turn: "20,0,20" }
        Cap { at: "-92,0,-159"; turn: "-20,0,20" }
        TubeShape { path: [[150,0,0],[106,0,-106],[0,0,-150],[-106,0,-106]]; radii: [1,6,9,1]; color: "#bfe4ff"; glow: 1; outlined: false }
    }
    Round {
        y: -10
        Cap { at: "-200,0,0"; turn: "0,0,30" }
        Cap { at: "100,0,173"; turn: "20,0,-20" }
        Cap { at: "100,0,-173"; turn: "-20,0,-20" }
        TubeShape { path: [[-160,10,0],[-113,10,113],[0,10,160],[113,10,113]]; radii: [1,6,9,1]; color: "#bfe4ff"; glow: 1; outlined: false }
    }
    Round {
        y: -84; start: 80; reach: 0.7
        TubeShape { path: [[-190,0,0],[-134,0,134],[0,0,190],[134,0,134]]; radii: [1,8,12,1]; color: "#bfe4ff"; glow: 1; outlined: false }
        TubeShape { path: [[190,0,0],[134,0,-134],[0,0,-190],[-134,0,-134]]; radii: [1,8,12,1]; color: "#bfe4ff"; glow: 1; outlined: false }
    }
    Node {
        PuffSource { burst: 26; life: 0.7; size: 18; area: "190,110,60"; spread: "160,90,40"; weight: -60; color: "#8fd0ff"; glow: 1 }
    }
}
