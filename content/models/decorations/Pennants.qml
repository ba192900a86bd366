import QtQuick
import Orvanta

// Flags on a line between two poles.
Toy {
    id: pennants
    component Flag: Part {
        id: flag
        property int place  // position from the left, 0 to 5
        property color color: place % 3 === 0 ? "#ff7aa8" : place % 3 === 1 ? "#ffd23f" : "#6fb7ff"
        readonly property real relativeX: (place - 2.5) / 3  // about -1 at the left end, 1 at the right
        x: 240 * relativeX
        y: 262 + 56 * relativeX * relativeX
        eulerRotation: Qt.vector3d(10 * Math.sin(pennants.age * 1.9 + place), 0, 16 * relativeX)
        outlined: false
        PlateShape { outline: [[-28,0],[0,-62],[28,0]]; size: "0,0,6"; smooth: false; color: flag.color }
    }
    Part {
        outlined: false
        BoxShape { at: "-240,160,-10"; size: "18,330,16"; round: 7; color: "#fff3d9" }
        BoxShape { at: "240,160,-10"; size: "18,330,16"; round: 7; color: "#fff3d9" }
        BallShape { at: "-240,334,-10"; size: "38,38,32"; color: "#ffd23f" }
        BallShape { at: "240,334,-10"; size: "38,38,32"; color: "#ffd23f" }
        TubeShape { path: [[-240,318,-8],[-120,276,-8],[0,262,-8],[120,276,-8],[240,318,-8]]; radii: [4,4,4,4,4]; color: "#fff3d9" }
    }
    Flag { place: 0 }
    Flag { place: 1 }
    Flag { place: 2 }
    Flag { place: 3 }
    Flag { place: 4 }
    Flag { place: 5 }
}
