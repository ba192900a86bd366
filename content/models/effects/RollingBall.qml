import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A heavy, studded ball that rolls along the ground.
Toy {
    id: ball

    component Stud: SpikeShape { from: 74; reach: 14; color: Look.gold }

    Part {
        eulerRotation.z: -ball.age * 900
        BallShape { size: "150,150,130"; color: "#b4552d" }
        BoxShape { size: "154,26,120"; round: 12; color: "#f0a35e"; outlined: false }
        BoxShape { size: "26,154,120"; round: 12; color: "#f0a35e"; outlined: false }
        SpotShape { at: "0,0,64"; reach: 22; color: Look.gold }
        Stud { angle: 0 }
        Stud { angle: 60 }
        Stud { angle: 120 }
        Stud { angle: 180 }
        Stud { angle: 240 }
        Stud { angle: 300 }
    }
    Node {
        y: -70
        PuffSource { rate: 26; life: 0.45; size: 34; area: "20,4,20"; speed: "-120,70,0"; spread: "80,50,30"; drag: 0.9; color: Look.dust }
    }
}
