import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// Birds that circle around the head of a groggy runner.
Toy {
    id: groggy

    component Chick: Circling {
        age: groggy.age
        eulerRotation.y: Math.sin(angle) > 0 ? 180 : 0  // the birds face the direction in which they fly
        BallShape { size: "34,32,30"; color: Look.gold }
        TurnedShape { at: "19,0,0"; turn: "0,0,-90"; profile: [[0,12],[7,-2]]; color: Look.primary }
        SpotShape { at: "10,6,11"; reach: 4; color: Look.ink }
        PlateShape { at: "-5,4,17"; turn: "60,0,0"; outline: [[10,-2],[2,16],[-14,12],[-10,-2]]; size: "0,0,6"; round: 0; smooth: false; color: "#fff0b0"; twin: true }
    }

    Node {
        y: 186
        Chick {}
        Chick { start: 0.33 }
        Chick { start: 0.67 }
    }
}
