import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Zuziru's skin "Pumpkin Night": a carved pumpkin with a light in it.
Zuziru {
    id: pumpkin

    readonly property real flicker: 0.85 + 0.15 * Math.sin(age * 11) * Math.sin(age * 7)

    coat: "#5a3aa6"
    hood: "#ff8a1f"
    face: "#ff8a1f"
    collar: "#5fbf3f"
    eyes.visible: false

    component Rib: BallShape { size: "52,74,40"; color: "#ff8a1f" }

    flame: Part {
        scale.y: pumpkin.flicker
        TurnedShape { profile: [[1,82],[5,66],[15,44],[27,20],[30,2],[20,-12],[1,-14]]; color: "#3fd68f"; glow: 0.6 }
        TurnedShape { at: "10,-2,0"; turn: "0,0,-8"; profile: [[1,50],[6,36],[15,16],[19,2],[12,-8],[1,-10]]; color: "#d8ffb0"; glow: 0.9; outlined: false }
    }
    head.data: [
        Rib { at: "26,31,16"; twin: true },
        Rib { at: "0,31,28"; twin: true },
        Rib { at: "-26,31,16"; twin: true },
        TurnedShape { at: "-6,66,0"; smooth: false; profile: [[14,10],[17,0],[30,-6],[1,-7]]; color: "#5fbf3f" },
        Part {  // the carved face, through which the light inside flickers
            x: 46
            scale: Qt.vector3d(1, pumpkin.flicker, 1)
            y: 30
            outlined: false
            PlateShape { at: "4,12,18"; turn: "0,70,0"; size: "1,1,8"; smooth: false; round: 1; outline: [[-11,-8],[11,-8],[2,12]]; color: "#fff08a"; glow: 1 }
            PlateShape { at: "4,12,-18"; turn: "0,110,0"; size: "1,1,8"; smooth: false; round: 1; outline: [[-11,-8],[11,-8],[-2,12]]; color: "#fff08a"; glow: 1 }
            PlateShape { at: "6,-10,0"; turn: "0,90,0"; size: "1,1,8"; smooth: false; round: 1; outline: [[-24,6],[-14,-8],[-6,-3],[0,-10],[6,-3],[14,-8],[24,6],[10,1],[4,5],[-4,1],[-10,4]]; color: "#fff08a"; glow: 1 }
        }
    ]
}
