import QtQuick
import Orvanta

// The chequered ribbon at the goal. It hangs behind the track, so that it doesn't cover the winner.
Toy {
    id: goal

    Part {
        TubeShape { path: [[0,0,-120],[0,320,-120],[0,420,-90],[0,450,-20],[0,446,60],[0,420,110]]; radii: [18,18,18,18,16,12]; color: Look.primary }
        BallShape { at: "0,412,112"; size: "56,56,56"; color: Look.gold; glow: 0.3 }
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
