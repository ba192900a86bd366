import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// An explosion: fire that turns into smoke.
Toy {
    id: explosion
    property real reach: 100  // radius of the explosion

    Pop {
        age: explosion.age
        lasts: 0.4
        eulerRotation.z: 30 + 60 * explosion.age
        StarShape { points: 10; reach: explosion.reach; waist: 0.68; size: "0,0,24"; color: Look.bad; glow: 0.7 }
        StarShape { at: "0,0,14"; points: 9; reach: explosion.reach * 0.74; waist: 0.68; color: "#ff9a1f"; glow: 1; twin: true; outlined: false }
        StarShape { at: "0,0,22"; points: 7; reach: explosion.reach * 0.45; waist: 0.65; color: "#fff3b8"; glow: 1; twin: true; outlined: false }
    }
    ShockWave { age: explosion.age; reach: 2.4 * explosion.reach; z: 40 }
    Node {
        scale: Qt.vector3d(1, 1, 1).times(explosion.reach / 100)
        PuffSource { burst: 12; life: 0.9; size: 54; area: "30,30,20"; speed: "0,40,0"; spread: "260,240,40"; drag: 0.97; weight: -40; color: Look.dust }
        PuffSource { burst: 10; life: 0.5; size: 16; spread: "520,460,40"; drag: 0.9; weight: 500; color: Look.gold; glow: 1 }
    }
}
