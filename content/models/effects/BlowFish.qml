import QtQuick
import Orvanta

// Falls from the sky, as cross as it is round. Its nose is ahead.
Toy {
    id: fish
    readonly property real puff: 1 + 0.06 * Math.sin(fish.age * 9)

    component Spike: TurnedShape {
        property real angle
        at: Qt.vector3d(-48 * Math.sin(angle * Math.PI / 180), 48 * Math.cos(angle * Math.PI / 180), 0)
        turn: Qt.vector3d(0, 0, angle)
        profile: [[0,17],[9,-6]]
        color: Look.primary
    }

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
        BallShape { at: "24,18,34"; size: "26,28,16"; color: "white"; glow: 0.6; twin: true; outlined: false }
        BallShape { at: "28,16,41"; size: "13,16,8"; color: Look.ink; twin: true; outlined: false }
        BoxShape { at: "22,33,36"; size: "34,8,10"; turn: "0,0,-22"; round: 3; color: Look.primary; twin: true; outlined: false }
        BallShape { at: "49,-8,0"; size: "16,22,30"; color: Look.bad }
    }
    Part {
        x: -44
        eulerRotation.y: 30 * Math.sin(fish.age * 20)
        PlateShape { at: "-16,0,0"; outline: [[14,-8],[14,8],[-16,28],[-8,0],[-16,-28]]; size: "0,0,10"; round: 4; color: Look.primary }
    }
    Part {
        eulerRotation.z: 20 * Math.sin(fish.age * 25)
        PlateShape { at: "-12,-4,46"; outline: [[12,-4],[12,8],[-16,16],[-20,-4],[-10,-14]]; size: "0,0,8"; round: 3; color: Look.primary; twin: true }
    }
}
