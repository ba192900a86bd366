import QtQuick
import Orvanta

// A ruined gate of the old town. Its top is round, so that it doesn't look like a platform.
Toy {
    component Stone: BoxShape { round: 12; color: "#e0a78f" }
    Part {
        outlined: false
        Stone { at: "-216,40,-10"; size: "92,90,70"; color: "#c98a7a" }
        Stone { at: "-216,128,-10"; size: "74,90,62" }
        Stone { at: "-206,216,-10"; size: "76,92,64"; turn: "0,0,-14"; color: "#d0988a" }
        Stone { at: "-158,292,-10"; size: "76,92,66"; turn: "0,0,-46" }
        Stone { at: "-78,338,-10"; size: "76,92,64"; turn: "0,0,-72"; color: "#c98a7a" }
        Stone { at: "14,346,-10"; size: "76,92,66"; turn: "0,0,-94" }
        Stone { at: "216,40,-10"; size: "92,90,70"; color: "#c98a7a" }
        Stone { at: "216,128,-10"; size: "74,90,62"; color: "#d0988a" }
        Stone { at: "206,214,-10"; size: "76,88,64"; turn: "0,0,14" }
        BallShape { at: "-130,336,-6"; size: "110,50,70"; color: "#49b894" }
        BallShape { at: "206,262,-6"; size: "80,36,66"; color: "#6bd0a4" }
        TubeShape { path: [[-60,300,30],[-66,250,32],[-58,206,32]]; radii: [7,7,3]; color: "#49b894" }
    }
}
