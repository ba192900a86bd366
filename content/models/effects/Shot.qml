import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The hit of a sure shot: a burst in the middle of the cross hairs.
Toy {
    id: shot

    Pop {
        age: shot.age
        lasts: 0.5
        holds: 0.6
        eulerRotation.z: 90 * shot.age
        RingShape { reach: 62; thick: 6; color: Look.bad; glow: 0.6 }
        BoxShape { at: "0,62,0"; size: "9,44,12"; round: 3; color: Look.bad; glow: 0.6 }
        BoxShape { at: "0,-62,0"; size: "9,44,12"; round: 3; color: Look.bad; glow: 0.6 }
        BoxShape { at: "62,0,0"; size: "44,9,12"; round: 3; color: Look.bad; glow: 0.6 }
        BoxShape { at: "-62,0,0"; size: "44,9,12"; round: 3; color: Look.bad; glow: 0.6 }
    }
    Pop {
        age: shot.age
        lasts: 0.3
        StarShape { points: 6; reach: 46; color: "#fff3b8"; glow: 1 }
    }
    Node {
        PuffSource { burst: 8; life: 0.4; size: 14; spread: "380,380,40"; drag: 0.95; color: Look.gold; glow: 1 }
    }
}
