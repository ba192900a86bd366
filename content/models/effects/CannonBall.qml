import QtQuick
import QtQuick3D
import Orvanta

// Heavy, hot, and in a hurry.
Toy {
    id: ball

    Part {
        BallShape { size: "80,80,80"; color: "#554685" }
        BallShape { at: "10,17,30"; size: "24,15,10"; turn: "-20,0,-30"; color: "#cfc2ff"; glow: 1; twin: true; outlined: false }
    }
    Part {
        eulerRotation.z: -ball.age * 400
        TurnedShape { profile: [[39,8],[43,0],[39,-8]]; color: Look.primary; outlined: false }
    }
    Node {
        x: -36
        PuffSource { rate: 24; life: 0.45; size: 30; area: "6,16,10"; spread: "30,30,10"; color: Look.dust }
    }
}
