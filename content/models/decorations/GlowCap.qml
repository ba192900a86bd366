import QtQuick
import Orvanta

// Glowing mushrooms.
Toy {
    Part {
        outlined: false
        TubeShape { path: [[-16,0,0],[-14,28,0],[-18,48,0]]; radii: [7,6,6]; color: "#ffe9cf" }
        TubeShape { path: [[20,0,4],[22,16,4],[20,28,4]]; radii: [6,5,5]; color: "#ffe9cf" }
        DomeShape { at: "-18,44,0"; size: "62,34,56"; color: "#8f7bf0"; glow: 0.4 }
        DomeShape { at: "20,26,4"; size: "42,24,40"; color: "#b39dff"; glow: 0.4 }
        BallShape { at: "-26,66,18"; size: "12,10,8"; color: "#ffe9cf" }
        BallShape { at: "-6,60,22"; size: "10,8,8"; color: "#ffe9cf" }
    }
}
