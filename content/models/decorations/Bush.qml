import QtQuick
import Orvanta

Toy {
    id: bush
    property color leaves: "#5fbf6a"
    property color tips: "#82d67c"

    Part {
        outlined: false
        BallShape { at: "-45,28,0"; size: "95,80,60"; color: bush.leaves }
        BallShape { at: "48,24,4"; size: "85,66,60"; color: bush.leaves }
        BallShape { at: "4,45,-6"; size: "100,95,60"; color: bush.tips }
    }
}
