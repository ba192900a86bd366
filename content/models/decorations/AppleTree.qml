import QtQuick
import Orvanta

// An apple tree, for places that players should remember.
Toy {
    id: tree
    component Apple: BallShape { size: "30,30,24"; color: "#ff6b5e" }

    Part {
        outlined: false
        TubeShape { path: [[-6,-10,0],[4,110,0],[-4,230,0]]; radii: [30,20,16]; color: "#b97a50" }
        TubeShape { path: [[2,130,0],[60,190,4],[90,240,4]]; radii: [12,10,8]; color: "#b97a50" }
    }
    Part {
        y: 220
        eulerRotation.z: 1.5 * Math.sin(tree.age * 1.1)
        outlined: false
        BallShape { at: "-78,40,-8"; size: "190,170,120"; color: "#5fbf6a" }
        BallShape { at: "86,50,-4"; size: "180,160,120"; color: "#5fbf6a" }
        BallShape { at: "0,110,-12"; size: "230,200,130"; color: "#82d67c" }
        Apple { at: "-90,10,54" }
        Apple { at: "-30,110,52" }
        Apple { at: "50,50,56" }
        Apple { at: "104,90,50" }
    }
}
