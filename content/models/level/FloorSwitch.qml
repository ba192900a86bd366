import QtQuick
import Orvanta

// A button that runners press by jumping on it. The objects that it switches have the same colour.
Toy {
    id: button
    property real group: 0    // the game sets `group`, which selects the colour, and `pressed`
    property real pressed: 0
    // From 0, up, to 1, pressed down. `age` starts again from 0 when `pressed` changes.
    readonly property real down: pressed ? Math.min(1, age * 15) : Math.max(0, 1 - age * 6)

    Part {
        BoxShape { at: "0,8,0"; size: "96,16,96"; round: 6; color: "#4a3a78" }
        TurnedShape { at: "0,16,0"; profile: [[40,8],[44,0]]; color: "#e8e4f4" }
    }
    Part {
        y: 18 - 26 * button.down
        scale.y: 1 + 0.12 * Math.sin(button.age * 30) * Math.exp(-button.age * 7)
        TurnedShape { profile: [[0,44],[22,41],[33,30],[35,0]]; color: Look.groups[button.group % Look.groups.length]; glow: button.pressed ? 0.6 : 0.1 }
    }
}
