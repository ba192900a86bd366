import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The winners' podium: a drum for each runner, on a floor that fills the lower edge of the picture, and
// confetti.
Toy {
    id: podium

    component Drum: Part {
        id: drum
        property real high: 100
        property color color
        property color rim: Look.panel
        TurnedShape { at: "0,0,0"; profile: [[2, drum.high - 4], [96, drum.high - 4], [100, drum.high - 14], [100, 0]]; color: drum.color }
        TurnedShape { at: "0,0,0"; profile: [[96, drum.high], [108, drum.high - 4], [108, drum.high - 20], [96, drum.high - 24]]; color: drum.rim }
    }
    component Confetti: PuffSource {
        burst: 14; rate: 7; life: 5; size: 15; area: "800,260,120"; speed: "0,-120,0"; spread: "60,40,30"; drag: 0.1; glow: 0.4
    }

    Part {
        BoxShape { at: "0,-160,-100"; size: "2600,320,640"; round: 40; color: "#7a5cff" }
        BoxShape { at: "0,-14,226"; size: "2610,30,20"; round: 8; color: Look.gold }
    }
    Drum { x: -70; high: 150; color: Look.gold }
    Drum { x: -300; high: 100; color: "#9fc3ff" }
    Drum { x: 160; high: 60; color: "#ff9a62" }
    Node {
        y: 480
        Confetti { color: Look.gold }
        Confetti { color: Look.reru }
        Confetti { color: Look.dozavi }
        Confetti { color: Look.good }
    }
}
