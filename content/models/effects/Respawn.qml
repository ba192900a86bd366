import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Rings of light put a runner together again, from the feet up.
Toy {
    id: respawn

    component Ring: Pop {
        age: respawn.age
        lasts: 0.6
        holds: 0.6
        y: 10 + 200 * share
        RingShape { reach: 68; turn: "0,0,0"; color: "#6fe3ff"; glow: 0.9 }
    }

    Ring {}
    Ring { delay: 0.15 }
    Ring { delay: 0.3 }
    Node {
        y: 30
        PuffSource { burst: 20; life: 0.8; size: 13; area: "60,20,30"; speed: "0,220,0"; spread: "20,120,10"; color: "#c9f5ff"; glow: 1 }
    }
}
