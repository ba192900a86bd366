import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A gramophone, which moves while a runner dances to it.
Furniture {
    id: gramophone
    // From 0 to 1 and back in each beat of the music, which lasts 0.55 seconds.
    readonly property real beat: isUsed ? Math.abs(Math.sin(used * Math.PI / 0.55)) : 0
    Part {
        BoxShape { at: "0,30,0"; size: "84,60,70"; round: 10; color: "#9a6240" }
        BoxShape { at: "0,30,36"; size: "54,26,4"; round: 2; color: Look.gold; outlined: false }
    }
    Part {
        y: 64
        eulerRotation.y: gramophone.isUsed ? 200 * gramophone.used : 0
        TurnedShape { profile: [[1, 5], [32, 4], [34, 0]]; color: Look.ink; outlined: false }
        BoxShape { at: "14,5,0"; size: "14,3,10"; round: 1; color: Look.dozavi; outlined: false }
    }
    Part {
        position: "-24,74,-10"
        eulerRotation: "30,20,-18"
        scale: Qt.vector3d(1 + 0.12 * gramophone.beat, 1 + 0.08 * gramophone.beat, 1 + 0.12 * gramophone.beat)
        TurnedShape { profile: [[58, 96], [40, 74], [20, 46], [9, 16], [7, 0]]; color: Look.gold }
    }
    Node {
        position: "10,170,20"
        PuffSource { on: gramophone.isUsed; rate: 3; life: 1.5; size: 16; area: "50,10,10"; speed: "0,70,0"; spread: "60,20,10"; color: Look.doze }
    }
}
