import QtQuick
import Orvanta

Toy {
    id: flowers
    property color stems: "#4faa63"
    property color petals: "#ffffff"

    Part {
        outlined: false
        TubeShape { path: [[-25,0,0],[-28,22,0],[-24,42,0]]; radii: [3,3,2]; color: flowers.stems }
        TubeShape { path: [[5,0,0],[8,32,0],[4,60,0]]; radii: [3,3,2]; color: flowers.stems }
        TubeShape { path: [[30,0,0],[32,14,0],[29,30,0]]; radii: [3,3,2]; color: flowers.stems }
        BallShape { at: "-24,45,0"; size: "26,20,20"; color: flowers.petals }
        BallShape { at: "4,64,0"; size: "32,24,24"; color: flowers.petals }
        BallShape { at: "29,33,0"; size: "22,18,18"; color: flowers.petals }
        BallShape { at: "-24,48,9"; size: "11,9,9"; color: Look.gold }
        BallShape { at: "4,67,11"; size: "13,10,10"; color: Look.gold }
        BallShape { at: "29,35,8"; size: "9,8,8"; color: Look.gold }
    }
}
