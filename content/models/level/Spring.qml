import QtQuick
import QtQuick3D
import Orvanta

// A spring that throws up runners. It is compressed at rest, and extends in the clip "Jump".
Toy {
    id: spring
    property real cells: 1
    // The shapes below are nearly two cells wide.
    body.scale.x: 0.55 * cells
    body.x: 50 * (cells - 1)

    Motion {
        id: motion
        act: spring.act
        names: "rise"
        clips: ({ Jump: { rise: [[0, 0], [0.12, 70], [0.3, 30], [0.5, 46], [1, 0]] } })
    }

    Part {
        BoxShape { at: "0,8,0"; size: "170,16,130"; round: 8; color: "#5b3a86" }
    }
    Part {
        scale.y: 1 + motion.rise / 26
        TubeShape {
            path: [[40,16,0],[0,19,40],[-40,22,0],[0,25,-40],[40,28,0],[0,31,40],[-40,34,0],[0,37,-40],[40,40,0]]
            radii: [6]; color: "#e8e4f4"
        }
    }
    Part {
        y: 44 + motion.rise
        BoxShape { at: "0,8,0"; size: "150,24,120"; round: 12; color: Look.bad }
        PlateShape { at: "0,21,0"; turn: "-90,0,0"; size: "1,1,6"; outline: [[0,34],[-30,0],[-12,0],[-12,-28],[12,-28],[12,0],[30,0]]; smooth: false; round: 3; color: "white"; outlined: false }
    }
}
