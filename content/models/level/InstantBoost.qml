import QtQuick
import Orvanta

// Two rails with an arrow between them, which shoot runners in the arrow's direction. The game turns the
// model.
Toy {
    id: boost

    Part {
        BoxShape { at: "0,46,0"; size: "98,10,40"; round: 5; color: "#3c2f66" }
        BoxShape { at: "0,-46,0"; size: "98,10,40"; round: 5; color: "#3c2f66" }
    }
    Part {
        x: 10 * Math.sin(boost.age * 9)
        BoxShape { at: "-18,0,0"; size: "36,26,12"; round: 4; color: Look.primary; glow: 0.3 }
        PlateShape { outline: [[-2,-34],[36,0],[-2,34]]; size: "0,0,14"; smooth: false; color: Look.primary; glow: 0.3 }
    }
}
