import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The burst of a fireball, which throws back the agents in it.
Toy {
    id: burst

    component Flames: Pop {
        age: burst.age
        lasts: 0.6
        holds: 0.85
    }

    Flames {
        eulerRotation.z: burst.age * 50
        StarShape { points: 11; reach: 158; waist: 0.72; size: "0,0,30"; color: "#ff5a1f"; glow: 0.8 }
    }
    Flames {
        delay: 0.04
        eulerRotation.z: -burst.age * 70
        StarShape { at: "0,0,18"; points: 9; reach: 116; waist: 0.7; color: "#ffb31f"; glow: 1; twin: true; outlined: false }
        StarShape { at: "0,0,26"; points: 7; reach: 70; waist: 0.65; color: "#fff3b8"; glow: 1; twin: true; outlined: false }
    }
    Node {
        PuffSource { burst: 14; life: 0.6; size: 30; area: "50,50,20"; spread: "420,420,60"; drag: 0.9; weight: -150; color: "#ff9a2b"; glow: 1 }
    }
}
