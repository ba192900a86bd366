import QtQuick
import Orvanta

// A pad that throws runners in the direction of its arrows. The game turns it. The faster the pad, the warmer
// its colour.
Toy {
    id: pad
    property real strength: 0  // 0 normal, 1 slow, 2 fast
    readonly property color hue: strength > 1.5 ? Look.bad : strength > 0.5 ? Look.secondary : Look.primary

    Part {
        BoxShape { at: "0,0,-30"; size: "94,94,12"; round: 12; color: "#3c2f66" }
    }
    Part {
        x: 8 * Math.sin(pad.age * 8)
        PlateShape { at: "-16,0,-16"; outline: [[-18,-30],[-2,-30],[24,0],[-2,30],[-18,30],[6,0]]; size: "0,0,10"; smooth: false; color: pad.hue }
        PlateShape { at: "16,0,-16"; outline: [[-18,-30],[-2,-30],[24,0],[-2,30],[-18,30],[6,0]]; size: "0,0,10"; smooth: false; color: pad.hue }
    }
}
