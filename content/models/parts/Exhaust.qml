import QtQuick
import QtQuick3D
import Orvanta

// The flame and smoke behind something that flies to the right.
Node {
    id: exhaust

    required property real age
    property real size: 20

    Part {
        scale: Qt.vector3d(1 + 0.3 * Math.sin(exhaust.age * 47), 1, 1).times(exhaust.size / 20)
        TurnedShape { turn: "0,0,90"; smooth: false; profile: [[1,40],[7,26],[13,8],[10,-4],[1,-6]]; color: "#ff8a1f"; glow: 0.8 }
        TurnedShape { turn: "0,0,90"; at: "0,0,7"; smooth: false; profile: [[1,22],[5,12],[7,2],[1,-4]]; color: "#fff0a8"; glow: 1; twin: true; outlined: false }
    }
    Node {
        x: -exhaust.size * 1.4
        PuffSource { rate: 30; life: 0.5; size: exhaust.size * 0.9; area: "6,4,4"; spread: "20,20,10"; color: Look.dust }
    }
}
