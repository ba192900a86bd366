import Orvanta

// The claw at the end of a wire. It is open until it grips something.
Toy {
    id: hook
    property real closed: 0  // 1 when the claw has gripped something

    component Claw: Part {
        property real side: 1
        x: 6 * side
        y: -10
        eulerRotation.z: side * (-30 + 34 * hook.closed)
        TubeShape { path: [[0,-6,0],[side * 9,8,0],[side * 8,22,0],[-side * 1,32,0]]; radii: [8,8,6,3]; color: Look.gold }
    }

    Claw { side: 1 }
    Claw { side: -1 }
    Part {
        BallShape { at: "0,-18,0"; size: "30,26,30"; color: Look.secondary }
    }
}
