import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A sparkle for something that the player has gained.
Toy {
    id: sparkle
    property color tint: Look.gold

    component Glint: Pop {
        age: sparkle.age
        lasts: 0.45
        holds: 0.2
        eulerRotation.z: 120 * sparkle.age
        StarShape { points: 4; reach: 46; waist: 0.3; color: sparkle.tint; glow: 0.9 }
    }

    Glint { position: "-34,18,0" }
    Glint { position: "30,44,0"; delay: 0.1 }
    Glint { position: "12,-28,0"; delay: 0.2 }
    Node {
        PuffSource { burst: 12; life: 0.7; size: 13; area: "30,30,10"; speed: "0,80,0"; spread: "150,110,30"; color: sparkle.tint; glow: 1 }
    }
}
