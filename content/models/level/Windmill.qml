import QtQuick
import Orvanta

// A fan that blows to the right in the model's coordinates. Before a blast, it draws in air.
Toy {
    id: mill
    property real objectState: 0  // 0 at rest, 1 drawing in air, 2 blowing
    property real reach: 6        // how far the blast reaches, in cells
    readonly property bool drawsIn: mill.objectState === 1
    readonly property bool blows: mill.objectState === 2
    // The angle of the blades in radians. `age` starts again from 0 when the state changes.
    readonly property real turned: mill.blows ? 40 * mill.age : mill.drawsIn ? -3 * mill.age * mill.age : 1.2 * mill.age
    readonly property real breath: mill.drawsIn ? Math.min(mill.age, 1) : 0  // how much air is in the fan, from 0 to 1

    Part {
        scale: Qt.vector3d(1 - 0.2 * mill.breath, 1 + 0.25 * mill.breath, 1 + 0.25 * mill.breath)
        TurnedShape { at: "-14,0,0"; turn: "0,0,-90"; profile: [[24,34],[36,24],[42,0],[36,-24],[22,-36],[1,-38]]; color: Look.secondary }
        TurnedShape { at: "-14,0,0"; turn: "0,0,-90"; profile: [[42,6],[46,4],[46,-8],[41,-10]]; color: "#ffe9a8"; outlined: false }
    }
    Part {
        x: 30
        eulerRotation.x: 57.3 * mill.turned
        TurnedShape { turn: "0,0,-90"; profile: [[1,24],[12,14],[16,-6],[14,-12]]; color: Look.gold }
        BoxShape { at: "0,50,0"; size: "12,74,34"; turn: "0,25,0"; round: 6; color: "white" }
        BoxShape { at: "0,-50,0"; size: "12,74,34"; turn: "0,-25,0"; round: 6; color: "white" }
        BoxShape { at: "0,0,50"; size: "12,34,74"; turn: "0,0,25"; round: 6; color: "#ffe9a8" }
        BoxShape { at: "0,0,-50"; size: "12,34,74"; turn: "0,0,-25"; round: 6; color: "#ffe9a8" }
    }

    // A streak of wind. It moves towards the fan before a blast, and away from it during the blast.
    component Gust: Part {
        id: gust
        required property real start
        required property real height
        readonly property real progress: (mill.age * (mill.blows ? 2.4 : 0.9) + gust.start) % 1
        visible: mill.objectState > 0
        x: 60 + 100 * mill.reach * (mill.blows ? gust.progress : 1 - gust.progress)
        y: gust.height
        scale: Qt.vector3d((mill.blows ? 1.6 : 0.8) * Math.sin(Math.PI * gust.progress) + 0.01, 1, 1)
        TurnedShape { turn: "0,0,90"; smooth: false; profile: [[0,70],[5,30],[6,-10],[0,-70]]; color: "#f4fbff"; glow: 1; outlined: false }
    }
    Gust { start: 0; height: 60 }
    Gust { start: 0.35; height: 5 }
    Gust { start: 0.7; height: -45 }
    Gust { start: 0.5; height: 85 }
}
