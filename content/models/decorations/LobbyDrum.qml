import QtQuick
import QtQuick3D
import Orvanta

// The drum on which the player's runner stands in the lobby.
Toy {
    Part {
        TurnedShape { profile: [[2, 30], [104, 30], [110, 20], [110, -40]]; color: "#7a5cff" }
        TurnedShape { profile: [[104, 34], [120, 30], [120, 12], [104, 8]]; color: Look.gold }
    }
}
