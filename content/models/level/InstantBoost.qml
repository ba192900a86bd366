import QtQuick
import Orvanta

// A row of rings that shoots along their arrows whoever comes in. The rules turn it.
Toy {
    id: boost

    component Arrow: PlateShape { outline: [[-26,-34],[-4,-34],[30,0],[-4,34],[-26,34],[6,0]]; size: "0,0,14"; smooth: false; color: Look.primary; glow: 0.3 }

    Part {
        TubeShape { path: [[-34,44,0],[-40,0,30],[-34,-44,0],[-40,0,-30],[-34,44,0]]; radii: [7]; color: "#3c2f66" }
        TubeShape { path: [[34,44,0],[28,0,30],[34,-44,0],[28,0,-30],[34,44,0]]; radii: [7]; color: "#3c2f66" }
    }
    Part {
        x: -12 + 24 * (boost.age * 2 % 1)
        Arrow {}
    }
}
