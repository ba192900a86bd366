import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The lobby's background: a hill, and flags in the colours of all runners.
Toy {
    id: stage

    component Pole: Part {
        BoxShape { at: "0,60,0"; size: "18,400,18"; round: 8; color: Look.panel }
        BallShape { at: "0,264,0"; size: "38,38,38"; color: Look.gold }
    }
    component Flag: Part {
        id: flag
        property int place  // position from the left, 0 to 8
        property color color
        readonly property real relativeX: (place - 4) / 4.5  // about -1 at the left end, 1 at the right
        x: 304 * relativeX
        y: 206 + 44 * relativeX * relativeX
        eulerRotation: Qt.vector3d(9 * Math.sin(stage.age * 1.7 + place * 0.8), 0, 14 * relativeX)
        PlateShape { outline: [[-22, 0], [0, -46], [22, 0]]; size: "44,46,5"; smooth: false; color: flag.color }
    }

    // the hill
    Part {
        outlined: false
        DomeShape { at: "0,-340,-60"; size: "3600,620,1500"; color: "#8fdc7f" }
        DomeShape { at: "-900,-330,-900"; size: "1500,560,700"; color: "#7fd08a" }
        DomeShape { at: "980,-340,-1000"; size: "1700,620,700"; color: "#7fd08a" }
    }
    Pole { x: -318; z: -300; eulerRotation.z: 4 }
    Pole { x: 318; z: -300; eulerRotation.z: -4 }
    Node {
        z: -300
        Part {
            TubeShape {
                path: [[-330, 256, 0], [-230, 228, 0], [-120, 212, 0], [0, 206, 0], [120, 212, 0], [230, 228, 0], [330, 256, 0]]
                radii: [4, 4, 4, 4, 4, 4, 4]
                color: Look.panel
            }
        }
        Flag { place: 0; color: Look.dozavi }
        Flag { place: 1; color: Look.zivor }
        Flag { place: 2; color: Look.reru }
        Flag { place: 3; color: Look.doze }
        Flag { place: 4; color: Look.panel }
        Flag { place: 5; color: Look.dudad }
        Flag { place: 6; color: Look.zuziru }
        Flag { place: 7; color: Look.veze }
        Flag { place: 8; color: Look.primary }
    }
}
