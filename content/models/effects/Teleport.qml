import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The whirl that closes behind a runner who has been teleported.
Toy {
    id: passage

    component Ring: Pop {
        age: passage.age
        lasts: 0.4
        holds: 0.1
        eulerRotation.z: 400 * passage.age
        RingShape { reach: 90; thick: 9; color: "#b98cff"; glow: 0.9 }
    }

    Ring {}
    Ring { delay: 0.08 }
    Node {
        PuffSource { burst: 18; life: 0.6; size: 14; area: "30,50,20"; speed: "0,40,0"; spread: "260,260,30"; color: "#d9b8ff"; glow: 1 }
    }
}
