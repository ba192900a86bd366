import QtQuick
import Orvanta

// A bubble that restores health.
Toy {
    id: orb

    Part {
        y: 50 + 5 * Math.sin(orb.age * 2.5)
        BallShape { size: "56,56,56"; color: "#ff5c7a"; glow: 0.35 }
        BallShape { at: "-11,15,20"; size: "16,11,8"; turn: "0,0,30"; color: "#ffd0d8"; glow: 1; outlined: false }
        PlateShape { at: "0,2,30"; outline: [[0,-16],[18,4],[10,16],[0,8],[-10,16],[-18,4]]; size: "0,0,8"; color: "white"; outlined: false }
    }
}
