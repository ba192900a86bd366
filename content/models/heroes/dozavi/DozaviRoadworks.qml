import QtQuick
import Orvanta
import Orvanta.Models

// The road was closed. It isn't any more.
Dozavi {
    id: roadworks

    coat: "#d4e522"
    horn: "#fff4e2"
    boot: "#3a4a86"

    component Cone: Part {
        BoxShape { size: "42,7,42"; round: 3; color: "#ff6a1f" }
        TurnedShape { smooth: false; profile: [[1,58],[5,57],[9,38],[9,38]]; color: "#ff6a1f" }
        TurnedShape { smooth: false; profile: [[9,38],[13,20],[13,20]]; color: "#ffffff" }
        TurnedShape { smooth: false; profile: [[13,20],[17,2],[1,1]]; color: "#ff6a1f" }
    }

    torso.data: [
        BoxShape { at: "-8,62,0"; size: "94,17,98"; round: 8; color: "#ff6a1f" },
        BoxShape { at: "-8,62,0"; size: "96,6,100"; round: 3; color: "#ffffff"; glow: 0.6; outlined: false }
    ]
    head.data: [
        TurnedShape { at: "0,8,0"; profile: [[1,36],[20,31],[34,14],[37,0],[46,-2],[46,-7],[1,-8]]; color: "#ff6a1f" },
        BoxShape { at: "0,24,0"; size: "64,30,13"; round: 6; color: "#ffffff" },
        Cone { position: "-16,22,47"; eulerRotation: Qt.vector3d(28, 0, 12) },
        Cone { position: "-16,22,-47"; eulerRotation: Qt.vector3d(-28, 0, 12) },
        Part {  // the lamp goes round
            y: 44
            eulerRotation.y: roadworks.age * 300
            TurnedShape { smooth: false; profile: [[1,24],[10,20],[13,0],[1,-1]]; color: "#ffb31a"; glow: 0.5 }
            BoxShape { at: "9,10,0"; size: "10,13,16"; round: 3; color: "#fff6c8"; glow: 1; outlined: false }
        }
    ]
}
