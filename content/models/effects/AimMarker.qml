import QtQuick
import Orvanta
import Orvanta.Models

// Four thin white corners around the selected target.
Toy {
    id: marker

    component Corner: TubeShape {
        path: [[-78,36,0],[-74,74,0],[-36,78,0]]
        radii: [6,9,6]
        color: "white"
        glow: 0.7
    }

    Part {
        z: 60
        scale: Qt.vector3d(1, 1, 1).times(1 + 0.05 * Math.sin(marker.age * 6))
        Corner { }
        Corner { turn: "0,0,90" }
        Corner { turn: "0,0,180" }
        Corner { turn: "0,0,270" }
    }
}
