import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Streaks behind the player's own runner when he is fast. The game shows them at half of their size.
Toy {
    id: trail

    Node {
        scale: "2,2,2"
        Streak { age: trail.age; y: 36; tint: "white" }
        Streak { age: trail.age; y: 80; start: 0.35; tint: "white" }
        Streak { age: trail.age; y: 120; start: 0.7; tint: "white" }
    }
}
