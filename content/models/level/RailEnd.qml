import QtQuick
import Orvanta

// Where a rail begins or ends.
Toy {
    Part {
        BallShape { at: "0,0,-30"; size: "34,34,34"; color: "#5b3a86" }
    }
}
