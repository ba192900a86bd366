import QtQuick
import Orvanta

// A pinwheel, which turns at a varying speed.
Toy {
    id: wheel
    property color pole: "#fff3d9"
    property color light: "#ffd23f"
    property color strong: "#ff7aa8"

    component Sail: PlateShape {
        property real angle
        turn: "0,0," + angle
        outline: [[0,0],[52,24],[64,74],[20,58]]
        size: "0,0,8"
        smooth: false
    }
    Part {
        outlined: false
        BoxShape { at: "0,100,-12"; size: "14,210,12"; round: 5; color: wheel.pole }
    }
    Part {
        y: 205
        eulerRotation.z: -70 * wheel.age - 40 * Math.sin(wheel.age * 0.9)
        outlined: false
        Sail { angle: 0; color: wheel.strong }
        Sail { angle: 90; color: wheel.light }
        Sail { angle: 180; color: wheel.strong }
        Sail { angle: 270; color: wheel.light }
        BallShape { at: "0,0,6"; size: "26,26,16"; color: wheel.pole }
    }
}
