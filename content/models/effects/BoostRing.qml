import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Rings around a runner who is boosted.
Toy {
    id: boost
    property color tint: Look.gold

    Pop {
        age: boost.age
        lasts: 0.45
        holds: 0.5
        y: 80
        RingShape { reach: 100; thick: 7; color: boost.tint; glow: 0.8 }
    }
    Pop {
        age: boost.age
        lasts: 0.3
        y: 80
        z: -60
        StarShape { points: 12; reach: 120; waist: 0.6; color: boost.tint; glow: 1; outlined: false }
    }
    Node {
        y: 80
        PuffSource { burst: 14; life: 0.5; size: 15; area: "20,30,10"; spread: "380,340,40"; drag: 0.95; color: boost.tint; glow: 1 }
    }
}
