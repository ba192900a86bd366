import QtQuick
import Orvanta

// An ancient stone head with moss for hair.
Toy {
    Part {
        outlined: false
        BoxShape { at: "0,36,-10"; size: "250,90,90"; round: 20; color: "#b98a86" }
        BoxShape { at: "4,190,-10"; size: "210,290,90"; round: 46; color: "#e0a78f" }
        DomeShape { at: "2,296,-12"; size: "246,110,110"; color: "#49b894" }
        BallShape { at: "-96,300,6"; size: "70,90,70"; color: "#6bd0a4" }
        BallShape { at: "88,306,6"; size: "80,60,70"; color: "#6bd0a4" }
        BoxShape { at: "22,262,34"; size: "190,30,26"; round: 12; color: "#c98a7a" }
        BoxShape { at: "44,200,40"; size: "40,110,34"; round: 14; taper: 0.7; color: "#eab69a" }
        BallShape { at: "-26,226,34"; size: "50,26,12"; color: "#5a3f6b" }
        BallShape { at: "96,226,34"; size: "40,26,12"; color: "#5a3f6b" }
        BoxShape { at: "36,112,34"; size: "110,20,14"; round: 8; color: "#8a5f70" }
    }
}
