import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Steam and speed lines around Zivor during his skill.
Toy {
    id: steam

    Streak { age: steam.age; y: 40 }
    Streak { age: steam.age; y: 96; start: 0.4 }
    Streak { age: steam.age; y: 150; start: 0.75 }
    Node {
        position: "-26,16,0"
        PuffSource { rate: 60; life: 0.5; size: 48; area: "10,10,14"; speed: "-160,40,0"; spread: "60,40,20"; drag: 0.9; weight: -60; color: "#ffffff"; glow: 0.5 }
    }
    Node {
        position: "-22,120,0"
        PuffSource { burst: 8; rate: 40; life: 0.5; size: 36; area: "8,20,14"; speed: "-130,110,0"; spread: "50,40,20"; drag: 0.9; weight: -60; color: "#ffffff"; glow: 0.5 }
    }
}
