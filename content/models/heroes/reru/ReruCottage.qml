import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Reru's skin "Home Sweet Home": a house with a tiled roof for a cap.
Reru {
    id: cottage

    skin: "#fff3da"
    boot: "#5fae3f"

    component Row: BoxShape { round: 5; taper: 0.86; color: "#d8483f" }
    component Beam: BoxShape { size: "7,44,7"; round: 2; color: "#8a5230"; twin: true }

    cap: Part {
        Row { at: "0,0,0"; size: "150,20,116" }
        Row { at: "0,16,0"; size: "126,20,96"; color: "#e85a48" }
        Row { at: "0,32,0"; size: "102,20,76" }
        Row { at: "0,47,0"; size: "78,18,54"; color: "#e85a48" }
        BoxShape { at: "-40,52,0"; size: "22,46,24"; round: 4; color: "#ffe2b8" }
        BoxShape { at: "-40,74,0"; size: "29,9,31"; round: 3; color: "#8a5230" }
        // A lit window with a small roof of its own.
        BoxShape { at: "8,26,50"; size: "38,34,22"; round: 4; color: "#ffe2b8"; twin: true }
        BoxShape { at: "8,26,58"; size: "22,20,10"; round: 3; color: "#ffe27a"; glow: 1; twin: true; outlined: false }
        BoxShape { at: "8,47,50"; size: "50,11,32"; round: 4; color: "#8a5230"; twin: true }
        Node {
            position: "-40,84,0"
            PuffSource { rate: 5; life: 1.1; size: 19; speed: "-30,60,0"; spread: "10,10,4"; weight: -20; color: "#ffffff" }
        }
    }
    torso.data: [
        Beam { at: "8,62,26" },
        Beam { at: "-16,62,25" },
        Beam { at: "-27,62,9" }
    ]
}
