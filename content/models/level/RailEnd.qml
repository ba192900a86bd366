import QtQuick
import Orvanta

// The end of a rail.
Toy {
    Part {
        BallShape { at: "0,0,-30"; size: "34,34,34"; color: "#5b3a86" }
    }
}
