import QtQuick
import QtQuick3D
import Orvanta

// Lightning around a runner who is electrified.
Toy {
    id: shock

    component Bolt: Part {
        property real start
        readonly property int beat: Math.floor(shock.age * 14 + start)
        visible: beat % 3 !== 0
        eulerRotation.z: turned + 24 * (beat % 2)
        property real turned
        PlateShape { outline: [[-9,-42],[32,14],[7,12],[14,46],[-32,-7],[-5,-7]]; size: "0,0,10"; smooth: false; round: 2; color: "#ffe93d"; glow: 0.9 }
    }

    Bolt { position: "-66,120,0"; turned: 30 }
    Bolt { position: "70,96,0"; turned: -20; start: 1 }
    Bolt { position: "-50,30,20"; turned: 80; start: 2 }
    Bolt { position: "34,170,0"; turned: -70; start: 1.5 }
    Node {
        y: 80
        PuffSource { rate: 20; life: 0.25; size: 12; area: "50,70,20"; spread: "200,200,40"; color: "#fff9b0"; glow: 1 }
    }
}
