import QtQuick
import Orvanta

// A floating donut that shakes under a runner and then falls.
Toy {
    id: donut
    property real objectState: 0  // 0 at rest, 1 shaking, 2 falling
    readonly property real shake: donut.objectState === 1 ? Math.sin(donut.age * 45) : 0

    Part {
        x: 5 * donut.shake
        eulerRotation.z: 4 * donut.shake
        scale.y: donut.objectState === 2 ? 1.06 : 1
        TurnedShape { at: "0,0,0"; turn: "90,0,0"; profile: [[16,30],[26,42],[40,42],[50,30],[52,0],[50,-30],[40,-42],[26,-42],[16,-30],[13,0],[16,30]]; color: "#e0a35c" }
        TurnedShape { at: "0,0,12"; turn: "90,0,0"; profile: [[15,26],[26,38],[40,38],[50,26],[49,10]]; color: "#ff7fae"; outlined: false }
        BoxShape { at: "-26,22,52"; size: "14,5,5"; turn: "0,0,40"; round: 2; color: "white"; outlined: false }
        BoxShape { at: "28,18,52"; size: "14,5,5"; turn: "0,0,-30"; round: 2; color: Look.gold; outlined: false }
        BoxShape { at: "4,-34,52"; size: "14,5,5"; turn: "0,0,10"; round: 2; color: "white"; outlined: false }
        BoxShape { at: "-30,-14,52"; size: "14,5,5"; turn: "0,0,-60"; round: 2; color: Look.secondary; outlined: false }
    }
}
