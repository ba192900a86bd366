import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

Toy {
    id: lamp
    Part {
        TurnedShape { profile: [[1, 14], [34, 10], [38, 0]]; color: Look.ink }
        BoxShape { at: "0,100,0"; size: "9,190,9"; round: 4; color: Look.ink; outlined: false }
        TurnedShape { profile: [[26, 254], [50, 186], [46, 184]]; color: "#ffe08a"; glow: 0.8 }
    }
}
