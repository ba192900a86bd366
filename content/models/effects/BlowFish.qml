import QtQuick
import Orvanta
import Orvanta.Models

// A blowfish that falls from the sky with its nose ahead.
Toy {
    id: fish
    readonly property real puff: 1 + 0.06 * Math.sin(fish.age * 9)

    component Spike: SpikeShape { from: 48; reach: 18; color: Look.primary }

    Part {
        scale: Qt.vector3d(fish.puff, fish.puff, fish.puff)
        BallShape { size: "98,98,90"; color: "#ffd23f" }
        BallShape { at: "8,-14,6"; size: "78,70,86"; color: "#fff4cf"; outlined: false }
        Spike { angle: 0 }
        Spike { angle: 38 }
        Spike { angle: -38 }
        Spike { angle: 140 }
        Spike { angle: 180 }
        Spike { angle: -140 }
        SpotShape { at: "24,18,39"; reach: 14; color: "white"; glow: 0.6 }
        SpotShape { at: "28,16,42"; reach: 7; color: Look.ink }
        BoxShape { at: "22,33,36"; size: "34,8,10"; turn: "0,0,-22"; round: 3; color: Look.primary; twin: true; outlined: false }
        BallShape { at: "49,-8,0"; size: "16,22,30"; color: Look.bad }
    }
    Part {
        x: -44
        eulerRotation.y: 30 * Math.sin(fish.age * 20)
        PlateShape { at: "-16,0,0"; outline: [[14,-8],[14,8],[-16,28],[-8,0],[-16,-28]]; size: "0,0,10"; round: 3; smooth: false; color: Look.primary }
    }
    Part {
        eulerRotation.z: 20 * Math.sin(fish.age * 25)
        PlateShape { at: "-12,-4,46"; outline: [[12,-4],[12,8],[-16,16],[-20,-4],[-10,-14]]; size: "0,0,8"; round: 2; smooth: false; color: Look.primary; twin: true }
    }
}
