import QtQuick
import Orvanta

// A fan that blows to its right. It draws breath before it does.
Toy {
    id: mill
    property real mood: 0   // 0 rests, 1 draws breath, 2 blows
    property real reach: 6  // cells that it blows over
    readonly property real turned: mill.mood === 2 ? 40 * mill.age : mill.mood === 1 ? -3 * mill.age * mill.age : 1.2 * mill.age
    readonly property real breath: mill.mood === 1 ? Math.min(mill.age, 1) : 0

    Part {
        scale: Qt.vector3d(1 - 0.25 * mill.breath, 1 + 0.12 * mill.breath, 1)
        TurnedShape { at: "-18,0,0"; turn: "0,0,-90"; profile: [[62,46],[74,40],[76,0],[60,-40],[20,-52],[1,-52]]; color: Look.secondary }
        TurnedShape { at: "26,0,0"; turn: "0,0,-90"; profile: [[60,4],[72,4],[72,-6],[60,-6]]; color: "#ffe9a8" }
    }
    Part {
        x: 20
        eulerRotation.x: 57.3 * mill.turned
        BallShape { size: "34,34,34"; color: Look.gold }
        BoxShape { at: "0,34,0"; size: "10,56,26"; turn: "0,30,0"; round: 5; color: "white" }
        BoxShape { at: "0,-34,0"; size: "10,56,26"; turn: "0,-30,0"; round: 5; color: "white" }
    }

    // The wind: towards it before, away from it then.
    component Gust: Part {
        id: gust
        required property real start
        required property real height
        readonly property real way: (mill.age * (mill.mood === 2 ? 2.4 : 0.9) + gust.start) % 1
        visible: mill.mood > 0
        x: 60 + 100 * mill.reach * (mill.mood === 2 ? gust.way : 1 - gust.way)
        y: gust.height
        scale: Qt.vector3d((mill.mood === 2 ? 1.6 : 0.8) * Math.sin(Math.PI * gust.way) + 0.01, 1, 1)
        TurnedShape { turn: "0,0,90"; smooth: false; profile: [[0,70],[5,30],[6,-10],[0,-70]]; color: "#f4fbff"; glow: 1; outlined: false }
    }
    Gust { start: 0; height: 60 }
    Gust { start: 0.35; height: 5 }
    Gust { start: 0.7; height: -45 }
    Gust { start: 0.5; height: 85 }
}
