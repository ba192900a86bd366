import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Crosses that rise from a runner who is healed.
Toy {
    id: aid

    component Cross: Pop {
        age: aid.age
        lasts: 0.7
        holds: 0.5
        property real from: 40
        y: from + 90 * progress
        BoxShape { size: "44,16,14"; round: 4; color: "#f2413a"; glow: 0.4 }
        BoxShape { size: "16,44,13"; round: 4; color: "#f2413a"; glow: 0.4 }
    }

    Cross { x: -44 }
    Cross { x: 40; from: 64; delay: 0.12 }
    Cross { x: -6; from: 96; delay: 0.25 }
    Node {
        y: 60
        PuffSource { burst: 14; life: 0.8; size: 14; area: "50,60,20"; speed: "0,130,0"; spread: "60,60,20"; color: "#ffd0d8"; glow: 1 }
    }
}
