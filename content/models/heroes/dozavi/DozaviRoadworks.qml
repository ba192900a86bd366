import QtQuick
import Orvanta
import Orvanta.Models

// Dozavi's skin "Roadworks": a safety vest, traffic cones and a warning lamp.
Dozavi {
    id: roadworks

    coat: "#d4e522"
    horn: "#fff4e2"
    boot: "#3a4a86"

    // A traffic cone on each horn.
    component Cone: TurnedShape { at: "-16,22,47"; turn: "28,0,12"; smooth: false; color: "#ff6a1f"; twin: true }

    torso.data: [
        BoxShape { at: "-8,62,0"; size: "94,17,98"; round: 8; color: "#ff6a1f" },
        BoxShape { at: "-8,62,0"; size: "96,6,100"; round: 3; color: "#ffffff"; glow: 0.6; outlined: false }
    ]
    head.data: [
        TurnedShape { at: "2,12,0"; profile: [[1,36],[22,31],[38,14],[41,0],[54,-3],[54,-9],[1,-10]]; color: "#ff6a1f" },
        BoxShape { at: "2,16,0"; size: "82,10,82"; round: 5; color: "#ffffff"; outlined: false },
        Cone { profile: [[1,58],[5,57],[9,38]] },
        Cone { profile: [[9,38],[13,20]]; color: "#ffffff" },
        Cone { profile: [[13,20],[17,3],[28,2],[28,-4],[1,-5]] },
        Part {  // the rotating warning lamp
            y: 47
            eulerRotation.y: roadworks.age * 300
            TurnedShape { smooth: false; profile: [[1,24],[10,20],[13,0],[1,-1]]; color: "#ffb31a"; glow: 0.5 }
            BoxShape { at: "9,10,0"; size: "10,13,16"; round: 3; color: "#fff6c8"; glow: 1; outlined: false }
        }
    ]
}
