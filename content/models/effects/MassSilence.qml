import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A ring that spreads over the agents whom it silences, around a mouth with a plaster on it.
Toy {
    id: hush
    property real above: 150  // height of the mouth; in a race, it floats above the runner's name
    readonly property real spread: 1 - Math.pow(1 - Math.min(hush.age / 0.35, 1), 2)

    component Ring: Part {
        visible: hush.age < 0.78
        scale: Qt.vector3d(7, 4.5, 1).times(hush.spread + 0.01)
        RingShape { reach: 95; thick: 5 * (1.01 - 0.6 * hush.spread); color: "#b58cff"; glow: 0.9; outlined: false }
    }

    Ring {}
    Pop {
        age: hush.age
        lasts: 0.78
        holds: 0.75
        position: Qt.vector3d(0, hush.above, 30)
        BallShape { size: "120,104,40"; color: "#fffaf0" }
        BoxShape { at: "0,0,20"; size: "74,20,8"; turn: "0,0,40"; round: 4; color: Look.bad; twin: true }
        BoxShape { at: "0,0,22"; size: "74,20,8"; turn: "0,0,-40"; round: 4; color: Look.bad; twin: true }
    }
    Node {
        PuffSource { burst: 22; life: 0.6; size: 24; area: "60,60,10"; spread: "1300,850,20"; drag: 0.98; color: "#d9c4ff"; glow: 0.8 }
    }
}
