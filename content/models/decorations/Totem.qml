import QtQuick
import Orvanta

// A totem pole that looks to the right. Turned by 180 degrees about z, it hangs from a ceiling and looks to
// the left.
Toy {
    Part {
        outlined: false
        BoxShape { at: "0,34,-10"; size: "62,68,40"; round: 10; color: "#c98a7a" }
        BoxShape { at: "0,98,-10"; size: "74,64,46"; round: 12; color: "#e8ab8c" }
        PlateShape { outline: [[-40,134],[26,134],[56,158],[26,182],[-40,182]]; size: "0,0,16"; smooth: false; color: "#ffd23f" }
        BallShape { at: "2,106,14"; size: "16,18,6"; color: "#5a3f6b" }
        BallShape { at: "28,106,14"; size: "16,18,6"; color: "#5a3f6b" }
        BoxShape { at: "16,82,14"; size: "30,8,6"; round: 3; color: "#5a3f6b" }
        BoxShape { at: "0,40,11"; size: "40,10,4"; round: 3; color: "#8a5f70" }
    }
}
