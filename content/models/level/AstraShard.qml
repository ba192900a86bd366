import QtQuick
import Orvanta

// A splinter of a star.
Toy {
    id: shard

    Part {
        y: 54 + 6 * Math.sin(shard.age * 2)
        eulerRotation.y: shard.age * 90
        TurnedShape { profile: [[0,44],[24,8],[20,-6],[0,-44]]; smooth: false; color: "#b28bff"; glow: 0.5 }
        BallShape { size: "18,30,18"; color: "white"; glow: 1; outlined: false }
    }
}
