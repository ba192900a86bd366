import QtQuick
import Orvanta
import Orvanta.Models

// The common loot box: a worn crate.
LootBox {
    id: box
    rim: 96

    Part {
        BoxShape { at: "0,48,0"; size: "150,92,108"; round: 8; color: "#c98a5e" }
        BoxShape { at: "-60,48,0"; size: "20,98,116"; round: 5; color: "#e9b887" }
        BoxShape { at: "60,48,0"; size: "20,98,116"; round: 5; color: "#e9b887" }
        BoxShape { at: "0,33,54"; size: "100,5,4"; round: 1; color: "#9a6240"; outlined: false }
        BoxShape { at: "0,64,54"; size: "100,5,4"; round: 1; color: "#9a6240"; outlined: false }
        TubeShape { path: [[78,66,-24],[96,50,-20],[96,50,20],[78,66,24]]; radii: [6]; color: Look.dust }
        TubeShape { path: [[-78,66,-24],[-96,50,-20],[-96,50,20],[-78,66,24]]; radii: [6]; color: Look.dust }
    }
    Part {  // the glowing content, visible once the lid has opened
        visible: box.motion.lid > 30
        BoxShape { at: "0,94,0"; size: "128,6,88"; round: 3; color: Look.gold; glow: 0.8; outlined: false }
    }
    lid: Part {
        BoxShape { at: "0,9,0"; size: "166,20,124"; round: 7; color: "#e0a878" }
        BoxShape { at: "0,8,62"; size: "30,34,10"; round: 5; color: "#dfe6f2" }
    }
}
