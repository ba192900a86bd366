import QtQuick
import Orvanta
import Orvanta.Models

// A frog on a spring.
WindUp {
    id: hopper
    readonly property real stretch: 1 - hopper.moves.squash * 2

    key: Qt.vector3d(-40, 58, 0)
    Part {
        scale.y: hopper.stretch
        TubeShape {
            path: [[22,4,0],[0,7,22],[-22,10,0],[0,13,-22],[22,16,0],[0,19,22],[-22,22,0],[0,25,-22],[22,28,0]]
            radii: [5]; color: "#e8e4f4"
        }
        BoxShape { at: "4,4,0"; size: "74,9,60"; round: 4; color: "#2f8f5b" }
    }
    Part {
        y: 30 * hopper.stretch
        TurnedShape { at: "0,2,0"; profile: [[1,44],[28,42],[42,30],[46,16],[38,4],[1,0]]; color: Look.good }
        TurnedShape { at: "0,44,0"; profile: [[1,6],[22,6],[26,2],[24,-2]]; color: "#d8f7c4"; outlined: false }
        BallShape { at: "22,48,24"; size: "24,24,22"; color: Look.good; twin: true }
        BallShape { at: "30,50,27"; size: "12,16,14"; color: "white"; twin: true; glow: 0.5; outlined: false }
        BallShape { at: "35,50,28"; size: "6,10,8"; color: Look.ink; twin: true; outlined: false }
        TubeShape { path: [[30,18,30],[44,14,14],[47,15,0],[44,14,-14],[30,18,-30]]; radii: [2.5]; color: "#1d6b40"; outlined: false }
    }
}
