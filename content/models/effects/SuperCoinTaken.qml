import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A flash of light when a super coin is collected.
Toy {
    id: taken

    Pop {
        age: taken.age
        lasts: 0.4
        y: 140
        StarShape { reach: 80; waist: 0.4; color: Look.gold; glow: 0.9 }
    }
    Node {
        y: 140
        PuffSource { burst: 16; life: 0.9; size: 13; area: "30,30,10"; speed: "0,60,0"; spread: "160,160,30"; color: Look.gold; glow: 1 }
    }
}
