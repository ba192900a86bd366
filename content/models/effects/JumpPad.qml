import QtQuick
import Orvanta

// A cushion on the ground that throws up the runners who step on it. It deflates before it disappears.
Toy {
    id: pad
    property real left: 10  // seconds until the pad disappears, which the game updates
    // How much air is left: 1 until the last 0.6 seconds.
    readonly property real full: Math.max(Math.min(left / 0.6, 1), 0.05)
    readonly property real breath: full * Math.sin(age * 5)

    Part {
        BoxShape { at: "0,-22,0"; size: "150,16,110"; round: 8; color: "#1c5c5a" }
        BoxShape { at: "0,-8,0"; size: "96,22,80"; round: 8; color: "#8ff0c0" }
    }
    Part {
        y: 14 * pad.full - 10 * (1 - pad.full) + 3 * pad.breath
        scale: Qt.vector3d(1.2 - 0.2 * pad.full, pad.full, 1)
        BoxShape { size: "180,28,130"; round: 14; color: Look.good }
        PlateShape { at: "0,0,66"; outline: [[-30,-9],[0,3],[30,-9],[30,-1],[0,11],[-30,-1]]; size: "0,0,6"; smooth: false; round: 1; color: "white"; glow: 0.6; twin: true; outlined: false }
    }
    Part {
        visible: pad.full === 1
        y: 66 + 10 * pad.breath
        PlateShape { outline: [[0,22],[-26,-4],[-11,-4],[-11,-20],[11,-20],[11,-4],[26,-4]]; size: "0,0,10"; smooth: false; round: 3; color: "#8ff0c0"; glow: 0.6 }
    }
}
