import QtQuick
import Orvanta
import Orvanta.Models

// Veze's skin "Pin Cushion", with pins for spikes.
Veze {
    id: pins

    shoe: "#2e6fe0"

    component Pin: SpikeShape { from: 30; smooth: false; profile: [[1,66],[8,63],[11,55],[8,47],[3,45],[3,0]]; color: "#ffd23f" }
    component SidePin: TurnedShape { smooth: false; profile: [[1,56],[8,53],[11,45],[8,37],[3,35],[3,0]]; color: "#ffffff"; twin: true }

    spikes: Part {
        BallShape { size: "92,84,88"; color: "#f0485a" }
        BallShape { size: "60,88,92"; at: "-4,0,0"; color: "#f0485a" }
        Pin { angle: -16; color: "#2e9bff" }
        Pin { angle: 14 }
        Pin { angle: 44; color: "#ffffff" }
        Pin { angle: 76; color: "#31c48d" }
        Pin { angle: 108 }
        Pin { angle: 140; color: "#2e9bff" }
        SidePin { at: "-8,24,22"; turn: "46,0,10" }
        SidePin { at: "-20,4,28"; turn: "66,0,46"; color: "#ffd23f" }
        SidePin { at: "-14,-20,24"; turn: "80,0,96"; color: "#31c48d" }
    }
    // The thread of a needle.
    Loose {
        on: pins
        position: "-44,34,0"
        swing: 0.5
        wind: 8
        TubeShape { path: [[0,0,0],[-28,10,0],[-52,-6,0],[-84,6,0]]; radii: [4,4,3]; color: "#2e9bff" }
    }
}
