import QtQuick
import Orvanta
import Orvanta.Models

// A trolley that hangs on a rail and carries runners.
Toy {
    id: trolley
    property real cells: 1

    Part {
        row: trolley.cells
        BoxShape { at: "0,32,0"; size: "102,36,150"; round: 10; color: Look.secondary }
        BoxShape { at: "0,48,0"; size: "100,8,130"; round: 4; color: "#bcd3ff"; outlined: false }
    }
    Part {
        x: 50 * (trolley.cells - 1)
        TurnedShape { turn: "90,0,0"; profile: [[1,40],[26,38],[30,30],[30,-30],[26,-38],[1,-40]]; color: "#5b3a86" }
        SpotShape { at: "0,0,40"; reach: 12; color: Look.gold }
    }
}
