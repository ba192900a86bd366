import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Behind one's own runner when he is fast. Drawn twice as large as it is shown.
Toy {
    id: trail

    Node {
        scale: "2,2,2"
        Streak { age: trail.age; y: 36; tint: "white" }
        Streak { age: trail.age; y: 80; start: 0.35; tint: "white" }
        Streak { age: trail.age; y: 120; start: 0.7; tint: "white" }
    }
}
