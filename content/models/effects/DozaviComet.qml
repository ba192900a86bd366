import QtQuick
import QtQuick3D
import Orvanta

// The wave that Dozavi pushes ahead of her during her skill. It has the shape of a ram's head.
Toy {
    id: comet
    readonly property real grown: Math.min(comet.age * 9, 1)
    readonly property real shake: 1 + 0.05 * Math.sin(comet.age * 60)

    Part {
        x: 14
        scale: Qt.vector3d(comet.grown * comet.shake, comet.grown, comet.grown)
        TubeShape { path: [[-64,92,0],[10,76,0],[62,40,0],[80,0,0],[62,-40,0],[10,-76,0],[-64,-92,0]]; radii: [1,10,17,20,17,10,1]; color: "#ff9a1f"; glow: 0.7 }
        TubeShape { path: [[0,66,0],[42,42,0],[62,0,0],[42,-42,0],[0,-66,0]]; radii: [1,8,11,8,1]; color: "#fff3b8"; glow: 1; outlined: false }
        TubeShape { path: [[122,72,0],[92,88,0],[64,72,0],[56,40,0]]; radii: [1,10,15,17]; color: "#ffe9c9"; glow: 0.3 }
        TubeShape { path: [[122,-72,0],[92,-88,0],[64,-72,0],[56,-40,0]]; radii: [1,10,15,17]; color: "#ffe9c9"; glow: 0.3 }
    }
    Node {
        x: -20
        PuffSource { rate: 50; life: 0.35; size: 24; area: "10,80,20"; speed: "-200,0,0"; spread: "90,20,10"; color: "#ffb31f"; glow: 1 }
    }
}
