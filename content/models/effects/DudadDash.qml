import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Feathers where Dudad has teleported.
Toy {
    id: dash

    Pop {
        age: dash.age
        lasts: 0.35
        StarShape { points: 7; reach: 120; waist: 0.5; color: "#ffb21f"; glow: 0.7 }
        StarShape { at: "0,0,8"; points: 7; reach: 70; waist: 0.5; color: "#fff1cf"; glow: 1; outlined: false }
    }
    Node {
        PuffSource { burst: 16; life: 0.6; size: 26; area: "40,50,20"; speed: "-60,60,0"; spread: "260,180,40"; weight: 200; color: Look.dudad }
    }
}
