import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A hit: a burst at the point of impact.
Toy {
    id: hit

    Pop {
        age: hit.age
        lasts: 0.35
        eulerRotation.z: -20 + 60 * hit.age
        StarShape { points: 8; reach: 74; waist: 0.5; color: Look.primary; glow: 0.7 }
        StarShape { at: "0,0,8"; points: 8; reach: 48; waist: 0.5; color: "#fff6c8"; glow: 1; twin: true; outlined: false }
    }
    Node {
        PuffSource { burst: 8; life: 0.4; size: 15; speed: "0,60,0"; spread: "420,360,40"; drag: 0.95; color: Look.gold; glow: 1 }
    }
}
