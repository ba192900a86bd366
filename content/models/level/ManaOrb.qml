import QtQuick
import Orvanta

// A bubble that charges the runner's skill.
Toy {
    id: orb

    Part {
        y: 50 + 5 * Math.sin(orb.age * 2.5)
        BallShape { size: "56,56,56"; color: "#2fb8ff"; glow: 0.35 }
        BallShape { at: "-11,15,20"; size: "16,11,8"; turn: "0,0,30"; color: "#c4efff"; glow: 1; outlined: false }
        PlateShape { at: "0,0,30"; outline: [[-4,-18],[14,6],[3,5],[6,20],[-14,-3],[-2,-3]]; size: "0,0,8"; smooth: false; color: "white"; outlined: false }
    }
}
