import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A trampoline, which gives way when a runner lands on it.
Furniture {
    id: trampoline
    readonly property real step: isUsed ? used / 0.95 % 1 : 0.5  // from 0 to 1 between two landings
    readonly property real dip: isUsed ? 16 * Math.max(0, 1 - step * 6) : 0
    Part {
        TurnedShape { profile: [[84, 46], [98, 44], [98, 30], [84, 28]]; color: Look.secondary }
        BoxShape { at: "-78,16,40"; size: "12,34,12"; round: 4; color: Look.panel; twin: true }
        BoxShape { at: "78,16,40"; size: "12,34,12"; round: 4; color: Look.panel; twin: true }
    }
    Part {
        y: 40 - trampoline.dip
        outlined: false
        TurnedShape { profile: [[1, 2], [88, 1], [88, -2]]; color: Look.ink }
        StarShape { at: "0,3,0"; turn: "90,0,0"; points: 5; reach: 40; color: Look.gold }
    }
}
