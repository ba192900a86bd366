import QtQuick
import Orvanta

// A pressure plate, which only stays pressed while something is on it.
Toy {
    id: plate
    property real group: 0    // the game sets `group`, which selects the colour, and `pressed`
    property real pressed: 0
    // From 0, up, to 1, pressed down. `age` starts again from 0 when `pressed` changes.
    readonly property real down: pressed ? Math.min(1, age * 15) : Math.max(0, 1 - age * 6)

    Part {
        BoxShape { at: "0,4,0"; size: "98,8,110"; round: 4; color: "#4a3a78" }
        BoxShape { at: "-30,8,0"; size: "10,16,60"; round: 3; color: "#e8e4f4" }
        BoxShape { at: "30,8,0"; size: "10,16,60"; round: 3; color: "#e8e4f4" }
    }
    Part {
        y: 22 - 12 * plate.down
        BoxShape { size: "92,10,100"; round: 4; color: Look.groups[plate.group % Look.groups.length]; glow: plate.pressed ? 0.6 : 0.1 }
        PlateShape { at: "0,6,20"; turn: "-90,0,0"; size: "0,0,4"; outline: [[-16,14],[0,-14],[16,14]]; smooth: false; color: "white"; outlined: false }
    }
}
