import QtQuick
import Orvanta

Toy {
    Part {
        outlined: false
        TubeShape { path: [[0,0,0],[-40,52,4],[-92,44,8]]; radii: [9,14,2]; color: "#2f9c86" }
        TubeShape { path: [[0,0,0],[-22,72,-4],[-58,92,-6]]; radii: [9,14,2]; color: "#49b894" }
        TubeShape { path: [[0,0,0],[24,76,-4],[60,94,-6]]; radii: [9,14,2]; color: "#2f9c86" }
        TubeShape { path: [[0,0,0],[42,50,4],[94,42,8]]; radii: [9,14,2]; color: "#49b894" }
        TubeShape { path: [[0,0,6],[2,60,10],[-4,104,14]]; radii: [9,14,2]; color: "#6bd0a4" }
    }
}
