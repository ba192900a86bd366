import QtQuick
import QtQuick3D
import Orvanta

// The curled, sticky hook with which Doze pulls others.
Toy {
    id: hook

    Part {
        eulerRotation.x: hook.age * 500
        TubeShape { path: [[-10,0,0],[22,0,0],[36,14,0],[26,30,0],[10,24,0]]; radii: [8,9,9,8,4]; color: "#8c4a7e" }
        TubeShape { path: [[-10,0,0],[22,0,0],[36,-14,0],[26,-30,0],[10,-24,0]]; radii: [8,9,9,8,4]; color: "#8c4a7e" }
        BallShape { at: "-10,0,0"; size: "30,30,30"; color: Look.doze }
    }
}
