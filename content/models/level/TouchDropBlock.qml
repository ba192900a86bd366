import QtQuick
import Orvanta

// A cracked block that breaks a moment after it is touched. Its pieces come loose first.
Toy {
    id: block
    property real objectState: 0  // 0 whole, 1 breaking
    // How far the pieces have come loose, from 0 to 1. `age` starts again from 0 when the state changes.
    readonly property real loose: block.objectState === 1 ? Math.min(block.age * 2, 1) : 0
    readonly property real shake: block.loose * Math.sin(block.age * 40)

    component Piece: Part {
        id: piece
        required property real side  // -1 for pieces on the left, 1 on the right
        required property real up    // -1 for the lower pieces, 1 for the upper ones
        x: piece.side * (2 + 3 * block.loose) + 2 * block.shake * piece.up
        y: piece.up * (1 + 2 * block.loose)
        eulerRotation.z: 3 * block.shake * piece.side
    }
    Piece {
        side: -1; up: 1
        PlateShape { at: "-24,22,0"; outline: [[-24,-16],[-2,-26],[8,-8],[26,2],[18,26],[-24,26]]; size: "0,0,90"; smooth: false; round: 5; color: "#f2b36b" }
    }
    Piece {
        side: 1; up: 1
        PlateShape { at: "26,20,0"; outline: [[-20,0],[2,-18],[22,-10],[22,28],[-26,28]]; size: "0,0,90"; smooth: false; round: 5; color: "#e79a4f" }
    }
    Piece {
        side: -1; up: -1
        PlateShape { at: "-22,-24,0"; outline: [[-26,-24],[14,-24],[20,-4],[6,16],[0,22],[-26,28]]; size: "0,0,90"; smooth: false; round: 5; color: "#e79a4f" }
    }
    Piece {
        side: 1; up: -1
        PlateShape { at: "24,-24,0"; outline: [[-30,-24],[24,-24],[24,32],[4,24],[-18,40],[-36,20],[-24,-4]]; size: "0,0,90"; smooth: false; round: 5; color: "#f2b36b" }
    }
}
