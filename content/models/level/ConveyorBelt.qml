import QtQuick
import Orvanta

// A conveyor belt, whose arrows move with it.
Toy {
    id: belt
    property real cells: 1
    property real speed: 0  // cells a second; positive to the right
    readonly property real movedCells: belt.speed * belt.age

    Part {
        row: belt.cells
        BoxShape { at: "0,0,0"; size: "102,96,150"; round: 14; color: "#4a3f78" }
        BoxShape { at: "0,-8,74"; size: "104,34,8"; round: 3; color: "#ffe9a8"; outlined: false }
        BoxShape { at: "0,48,0"; size: "84,6,130"; round: 3; color: "#6a5da6"; outlined: false }
    }
    Part {
        x: 100 * (belt.movedCells - Math.floor(belt.movedCells)) - 50  // jumps back by a cell, onto the next arrow
        row: belt.cells
        PlateShape { at: "0,-8,82"; turn: belt.speed < 0 ? "0,0,180" : "0,0,0"; outline: [[-22,-22],[0,-22],[24,0],[0,22],[-22,22],[2,0]]; size: "0,0,8"; smooth: false; round: 2; color: Look.primary; outlined: false }
    }
}
