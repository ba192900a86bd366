import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The effect of a spring that throws up a runner.
Toy {
    id: boing

    Pop {
        age: boing.age
        lasts: 0.5
        y: 20 + 190 * Math.sqrt(Math.min(boing.age * 2, 1))
        PlateShape { outline: [[0,38],[-46,0],[-46,-28],[0,-6],[46,-28],[46,0]]; size: "0,0,10"; smooth: false; round: 3; color: "#8ff0c0"; glow: 0.7 }
    }
    Pop {
        age: boing.age
        delay: 0.07
        lasts: 0.4
        y: 140 * Math.sqrt(Math.min(boing.age * 2, 1))
        PlateShape { outline: [[0,30],[-36,0],[-36,-23],[0,-5],[36,-23],[36,0]]; size: "0,0,10"; smooth: false; round: 3; color: Look.good; glow: 0.7 }
    }
    Node {
        PuffSource { burst: 7; life: 0.4; size: 28; area: "40,4,16"; speed: "150,50,20"; spread: "70,40,30"; drag: 0.97; color: Look.dust }
        PuffSource { burst: 7; life: 0.4; size: 28; area: "40,4,16"; speed: "-150,50,20"; spread: "70,40,30"; drag: 0.97; color: Look.dust }
    }
}
