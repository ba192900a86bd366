import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The legendary loot box: a golden cup with wings and a crown, which hovers above the ground.
LootBox {
    id: box
    rim: 136
    floats: 22
    readonly property real flap: 16 * Math.sin(age * (act.clip === "BoxRoll" ? 30 : 6))

    Part {
        TurnedShape { profile: [[0,136],[70,136],[78,130],[80,104],[66,58],[30,36],[20,24],[24,14],[50,6],[52,0],[0,0]]; color: Look.gold; glow: 0.2 }
        TurnedShape { profile: [[79,124],[84,118],[84,108],[80,102]]; smooth: false; color: "#fff0b8"; glow: 0.3 }
        BallShape { at: "0,84,72"; size: "38,44,20"; turn: "-18,0,0"; color: Look.bad; glow: 0.3 }
        SpotShape { at: "-6,94,80"; reach: 5; twin: false; color: Look.panel; glow: 1 }
    }
    Part {
        x: 64; y: 96; z: -20
        eulerRotation: Qt.vector3d(0, 24, box.flap)
        PlateShape { outline: [[0,-22],[46,-26],[78,-8],[64,0],[98,20],[78,26],[108,58],[72,54],[70,76],[0,26]]; size: "0,0,12"; round: 4; smooth: false; color: Look.panel; glow: 0.3 }
    }
    Part {
        x: -64; y: 96; z: -20
        eulerRotation: Qt.vector3d(0, -24, -box.flap)
        PlateShape { outline: [[0,26],[-70,76],[-72,54],[-108,58],[-78,26],[-98,20],[-64,0],[-78,-8],[-46,-26],[0,-22]]; size: "0,0,12"; round: 4; smooth: false; color: Look.panel; glow: 0.3 }
    }
    Part {
        visible: box.motion.lid > 30
        TurnedShape { profile: [[0,140],[62,140],[66,134]]; smooth: false; color: Look.panel; glow: 1; outlined: false }
    }
    lid: Part {
        TurnedShape { profile: [[0,50],[40,40],[64,14],[72,0],[70,-6]]; color: Look.primary }
        TurnedShape { at: "0,56,0"; profile: [[30,16],[27,14],[24,-12],[28,-14]]; color: Look.gold; glow: 0.3 }
        TurnedShape { at: "22,78,0"; profile: [[0,20],[9,-8]]; color: Look.gold; glow: 0.3 }
        TurnedShape { at: "-22,78,0"; profile: [[0,20],[9,-8]]; color: Look.gold; glow: 0.3 }
        TurnedShape { at: "0,78,20"; profile: [[0,20],[9,-8]]; color: Look.gold; glow: 0.3; twin: true }
    }
}
