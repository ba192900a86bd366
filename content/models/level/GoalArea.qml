import QtQuick
import Orvanta

// An arch with a chequered ribbon to run through.
Toy {
    id: goal

    Part {
        TubeShape { path: [[0,0,-110],[0,340,-110],[0,430,-60],[0,450,0],[0,430,60],[0,340,110],[0,0,110]]; radii: [16]; color: Look.primary }
        BallShape { at: "0,452,0"; size: "60,60,60"; color: Look.gold; glow: 0.3 }
    }
    Part {
        eulerRotation.z: 3 * Math.sin(goal.age * 2)
        BoxShape { at: "0,372,0"; size: "8,60,190"; round: 3; color: "white" }
        BoxShape { at: "3,387,-71"; size: "9,29,47"; round: 2; color: Look.ink; outlined: false }
        BoxShape { at: "3,387,24"; size: "9,29,47"; round: 2; color: Look.ink; outlined: false }
        BoxShape { at: "3,357,-24"; size: "9,29,47"; round: 2; color: Look.ink; outlined: false }
        BoxShape { at: "3,357,71"; size: "9,29,47"; round: 2; color: Look.ink; outlined: false }
    }
}
