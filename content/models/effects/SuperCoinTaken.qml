import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A super coin leaps up, spins and bursts into light.
Toy {
    id: taken
    readonly property real rise: 1 - Math.pow(1 - Math.min(1, age / 0.7), 3)

    SuperCoin {
        y: 110 * taken.rise - 50
        age: taken.age * 9
        visible: taken.age < 0.7
    }
    Pop {
        age: taken.age
        delay: 0.65
        lasts: 0.4
        y: 110
        StarShape { reach: 80; waist: 0.4; color: Look.gold; glow: 0.9 }
    }
    Node {
        y: 60
        PuffSource { burst: 16; life: 0.9; size: 13; area: "20,60,10"; speed: "0,120,0"; spread: "160,160,30"; color: Look.gold; glow: 1 }
    }
}
