import QtQuick
import Orvanta

// A collectable shard of a star.
Toy {
    id: shard
    property real taken: 0  // 1 once the shard has been collected, which makes it spin and rise; set by the game
    property real takenAt: 0  // the model's age at that time
    readonly property real secondsSinceTaken: taken ? age - takenAt : 0

    onTakenChanged: takenAt = age

    Part {
        y: 54 + 6 * Math.sin(shard.age * 2) + 90 * shard.secondsSinceTaken * shard.secondsSinceTaken
        eulerRotation.y: shard.age * 90 + 900 * shard.secondsSinceTaken * shard.secondsSinceTaken
        scale: Qt.vector3d(1, 1, 1).times(1 + 0.3 * shard.secondsSinceTaken)
        TurnedShape { profile: [[0,44],[24,8],[20,-6],[0,-44]]; smooth: false; color: "#b28bff"; glow: 0.5 }
        BallShape { size: "18,30,18"; color: "white"; glow: 1; outlined: false }
    }
}
