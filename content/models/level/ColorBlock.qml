import QtQuick
import Orvanta
import Orvanta.Models

// A toy brick in a colour that the map sets.
Toy {
    id: brick
    property color color: "white"

    Part {
        BoxShape { size: "98,98,96"; round: 10; color: brick.color }
        SpotShape { at: "0,0,46"; reach: 24; color: Qt.lighter(brick.color, 1.25) }
    }
}
