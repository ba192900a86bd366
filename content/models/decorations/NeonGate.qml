import QtQuick
import Orvanta

// A glowing arch that stands across the track.
Toy {
    Part {
        outlined: false
        TubeShape { path: [[-240,0,0],[-240,190,0],[-170,300,0],[0,340,0],[170,300,0],[240,190,0],[240,0,0]]; radii: [20,20,20,20,20,20,20]; color: "#6f66c4" }
        TubeShape { path: [[-214,0,10],[-214,180,10],[-152,276,10],[0,312,10],[152,276,10],[214,180,10],[214,0,10]]; radii: [8,8,8,8,8,8,8]; color: "#8ff0f2"; glow: 0.9 }
        BoxShape { at: "-236,16,0"; size: "84,40,60"; round: 12; color: "#8f86d6" }
        BoxShape { at: "236,16,0"; size: "84,40,60"; round: 12; color: "#8f86d6" }
    }
}
