import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Dudad's skin "Cuckoo Clock": he carries the clock on his back.
Dudad {
    id: cuckoo

    coat: "#3f9bf0"
    belly: "#ffffff"
    wing: "#2767c9"

    component Slope: BoxShape { size: "76,11,76"; round: 0; color: "#3f9a4a" }
    component Cone: TurnedShape { smooth: false; profile: [[1,10],[8,6],[10,-6],[4,-18],[1,-19]]; color: "#8a5230" }

    Part {
        position: "-36,116,0"
        eulerRotation.z: 10 - cuckoo.motion.ears * 0.06
        BoxShape { at: "0,0,0"; size: "70,58,58"; round: 0; color: "#c98a4b" }
        PlateShape { at: "0,28,0"; size: "0,0,56"; smooth: false; round: 3; outline: [[-34,0],[34,0],[0,34]]; color: "#c98a4b" }
        Slope { at: "-24,42,0"; turn: "0,0,43" }
        Slope { at: "24,42,0"; turn: "0,0,-43" }
        TurnedShape { at: "0,4,28"; turn: "90,0,0"; smooth: false; profile: [[1,5],[23,4],[26,0],[26,-4]]; color: "#fff3da" }
        TurnedShape { at: "0,4,-28"; turn: "-90,0,0"; smooth: false; profile: [[1,5],[23,4],[26,0],[26,-4]]; color: "#fff3da" }
        Part {  // the hands of the clock
            position: "0,4,0"
            eulerRotation.z: -cuckoo.age * 90
            BoxShape { at: "0,8,35"; size: "5,20,3"; round: 0; color: "#8a2f3c"; outlined: false; twin: true }
            BoxShape { at: "6,0,35"; size: "14,5,3"; round: 0; color: "#8a2f3c"; outlined: false; twin: true }
        }
        Loose {
            on: cuckoo
            position: "-28,-24,0"
            swing: -0.7
            wind: 12
            BoxShape { at: "0,-14,22"; size: "4,30,4"; round: 0; color: Look.gold; twin: true }
            Cone { at: "0,-34,22"; twin: true }
        }
    }
}
