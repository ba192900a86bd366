import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A parry that sends an attack back to the attacker.
Toy {
    id: counter

    Pop {
        age: counter.age
        lasts: 0.5
        holds: 0.6
        eulerRotation.z: -400 * counter.age
        TubeShape { path: [[-66,36,0],[-20,74,0],[40,66,0],[74,20,0]]; radii: [2,9,12,12]; color: Look.gold; glow: 0.7 }
        TubeShape { path: [[66,-36,0],[20,-74,0],[-40,-66,0],[-74,-20,0]]; radii: [2,9,12,12]; color: Look.gold; glow: 0.7 }
        PlateShape { at: "78,10,0"; turn: "0,0,160"; outline: [[0,30],[-30,-12],[30,-12]]; size: "0,0,16"; smooth: false; round: 3; color: Look.gold; glow: 0.7 }
        PlateShape { at: "-78,-10,0"; turn: "0,0,-20"; outline: [[0,30],[-30,-12],[30,-12]]; size: "0,0,16"; smooth: false; round: 3; color: Look.gold; glow: 0.7 }
    }
    Pop {
        age: counter.age
        lasts: 0.3
        StarShape { points: 8; reach: 58; waist: 0.4; color: "#fff3b8"; glow: 1 }
    }
    Node {
        PuffSource { burst: 10; life: 0.5; size: 15; spread: "460,380,40"; drag: 0.95; color: Look.gold; glow: 1 }
    }
}
