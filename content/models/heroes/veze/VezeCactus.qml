import QtQuick
import Orvanta
import Orvanta.Models

// Veze's skin "Cactus".
Veze {
    id: cactus

    shoe: "#c9643a"

    component Rib: BallShape { color: "#3fae4f" }
    component Thorn: SpikeShape { from: 40; reach: 28; color: "#fff8dc" }

    spikes: Part {
        Rib { size: "92,92,50" }
        Rib { size: "70,88,62"; at: "-10,0,24"; twin: true }
        // The two arms of the cactus.
        TubeShape { path: [[-28,10,0],[-60,12,0],[-66,34,0],[-64,56,0]]; radii: [13,13,13,11]; color: "#3fae4f" }
        TubeShape { path: [[-6,34,0],[-8,62,0],[-8,74,0]]; radii: [16,15,12]; color: "#3fae4f" }
        Thorn { angle: 38 }
        Thorn { angle: 60 }
        Thorn { angle: 112 }
        Thorn { angle: 140 }
        Thorn { angle: -20 }
        TurnedShape { at: "-22,22,38"; turn: "50,0,16"; profile: [[2,26],[8,-4]]; color: "#fff8dc"; twin: true }
        TurnedShape { at: "-32,-6,38"; turn: "70,0,46"; profile: [[2,26],[8,-4]]; color: "#fff8dc"; twin: true }
        TurnedShape { at: "-74,30,0"; turn: "0,0,90"; profile: [[2,22],[8,-4]]; color: "#fff8dc" }
        StarShape { at: "-8,88,0"; turn: "0,0,12"; points: 6; reach: 25; waist: 0.5; size: "0,0,22"; color: "#ff5fa8" }
        SpotShape { at: "-8,88,12"; reach: 9; color: "#ffe27a" }
    }
}
