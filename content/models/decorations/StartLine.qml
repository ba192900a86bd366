import QtQuick
import QtQuick3D
import Orvanta

// The starting line: a chequered strip on a track, below the beam of a gate.
Toy {
    id: start

    component Post: Part {
        TurnedShape { profile: [[1, 420], [26, 416], [30, 390], [22, 370], [22, 0]]; color: Look.primary }
        BallShape { at: "0,445,0"; size: "70,70,70"; color: Look.gold; glow: 0.3 }
    }
    Part {
        BoxShape { at: "0,-160,-100"; size: "2600,320,640"; round: 40; color: "#ff9a62" }
        BoxShape { at: "0,-14,226"; size: "2610,30,20"; round: 8; color: Look.gold }
    }
    Part {
        row: 12
        x: -600
        outlined: false
        BoxShape { at: "25,2,130"; size: "50,6,50"; round: 1; color: "white" }
        BoxShape { at: "75,2,130"; size: "50,6,50"; round: 1; color: Look.ink }
        BoxShape { at: "25,2,180"; size: "50,6,50"; round: 1; color: Look.ink }
        BoxShape { at: "75,2,180"; size: "50,6,50"; round: 1; color: "white" }
    }
    Post { x: -620; z: -160 }
    Post { x: 620; z: -160 }
    Part {
        z: -160
        eulerRotation.z: 0.4 * Math.sin(start.age * 1.6)
        BoxShape { at: "0,335,0"; size: "1220,90,16"; round: 8; color: Look.panel }
        BoxShape { at: "0,335,10"; size: "1180,16,6"; round: 2; color: Look.primary; outlined: false }
    }
}
