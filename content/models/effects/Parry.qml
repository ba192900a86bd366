import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A blade of light that shows a parry.
Toy {
    id: parry

    Pop {
        age: parry.age
        lasts: 0.4
        eulerRotation.z: 30 - 120 * Math.sqrt(parry.age)
        TubeShape { path: [[-40,86,0],[34,82,0],[84,30,0],[84,-30,0],[34,-82,0],[-40,-86,0]]; radii: [1,9,15,15,9,1]; color: "#4fd8ff"; glow: 0.8 }
        TubeShape { path: [[0,84,9],[54,62,12],[80,0,14],[54,-62,12],[0,-84,9]]; radii: [1,5,7,5,1]; color: "white"; glow: 1; twin: true; outlined: false }
    }
    Pop {
        age: parry.age
        lasts: 0.25
        x: 70
        StarShape { points: 4; reach: 60; waist: 0.25; color: "white"; glow: 1 }
    }
    Node {
        x: 60
        PuffSource { burst: 9; life: 0.4; size: 13; speed: "200,0,0"; spread: "240,320,30"; drag: 0.95; color: "#bff2ff"; glow: 1 }
    }
}
