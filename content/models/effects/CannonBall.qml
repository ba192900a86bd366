import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A cannonball.
Toy {
    id: ball

    Part {
        BallShape { size: "80,80,80"; color: "#554685" }
        SpotShape { at: "10,17,32"; reach: 10; color: "#cfc2ff"; glow: 1 }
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
