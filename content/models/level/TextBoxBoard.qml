import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The unfolded board of a sign, with one of its pictures. The game writes the text beside it.
Toy {
    id: board
    property real image: 0  // number of the picture, set by the game; unknown numbers show a star

    component Arrow: PlateShape { outline: [[-34,-12],[0,-12],[0,-32],[36,0],[0,32],[0,12],[-34,12]]; size: "0,0,8"; smooth: false; color: Look.secondary; outlined: false }

    Node {
        scale: Qt.vector3d(1.3, 1.3, 1)

        Part {
            BoxShape { at: "0,0,-8"; size: "640,210,14"; round: 12; color: "#fff2d8" }
            BoxShape { at: "0,108,-6"; size: "664,16,22"; round: 6; color: "#c98a5e" }
            BoxShape { at: "0,-108,-6"; size: "664,16,22"; round: 6; color: "#c98a5e" }
        }
        // An arrow to the right, up, left or down.
        Part {
            x: -250
            z: 3
            visible: board.image < 4
            eulerRotation.z: 90 * board.image
            Arrow {}
        }
        Part {  // a warning sign
            x: -250
            z: 3
            visible: board.image === 4
            PlateShape { outline: [[-40,-32],[40,-32],[0,40]]; size: "0,0,8"; round: 6; smooth: false; color: Look.bad; outlined: false }
            BoxShape { at: "0,2,6"; size: "9,28,4"; round: 2; color: "white"; outlined: false }
            BoxShape { at: "0,-20,6"; size: "9,9,4"; round: 2; color: "white"; outlined: false }
        }
        Part {  // the wire
            x: -250
            z: 3
            visible: board.image === 5
            BoxShape { at: "0,34,0"; size: "74,14,8"; round: 3; color: "#ff6f9f"; outlined: false }
            TubeShape { path: [[-26,-34,0],[6,28,0]]; radii: [5]; color: Look.ink; outlined: false }
        }
        Part {  // a switch
            x: -250
            z: 3
            visible: board.image === 6
            DomeShape { at: "0,-12,0"; size: "60,40,10"; color: Look.good; outlined: false }
            BoxShape { at: "0,-20,0"; size: "86,14,8"; round: 4; color: Look.ink; outlined: false }
        }
        GoldenKey {
            x: -250
            z: 8
            scale: Qt.vector3d(0.8, 0.8, 0.4)
            visible: board.image === 7
        }
        Part {  // a teleport
            x: -250
            z: 3
            visible: board.image === 8
            RingShape { reach: 30; thick: 8; color: "#8b4dff"; outlined: false }
            SpotShape { reach: 12; color: "#8b4dff" }
        }
        Part {  // a heart
            x: -250
            z: 3
            visible: board.image === 9
            PlateShape { outline: [[0,-34],[38,8],[22,34],[0,18],[-22,34],[-38,8]]; size: "0,0,8"; color: "#ff5c7a"; outlined: false }
        }
        Part {
            x: -250
            z: 3
            visible: board.image > 9
            StarShape { reach: 40; size: "0,0,8"; color: Look.gold; outlined: false }
        }
    }
}
