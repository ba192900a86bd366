import QtQuick
import Orvanta

// A signpost that points to the right. Turned by 180 degrees about z, it hangs from a ceiling and points to
// the left.
Toy {
    id: signpost
    property color board: "#ffd23f"
    property color post: "#b97a50"

    Part {
        outlined: false
        BoxShape { at: "0,60,-10"; size: "14,120,12"; round: 5; color: signpost.post }
        PlateShape { outline: [[-48,105],[22,105],[52,133],[22,161],[-48,161]]; size: "0,0,14"; smooth: false; color: signpost.board }
    }
}
