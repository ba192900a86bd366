import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A high, bright loft with climbing plants.
RoomShell {
    id: loft
    wide: 1020; deep: 540; high: 450
    wall: "#ffd9c9"; boards: "#f0c08c"; slab: Look.dudad

    RoomWindow { y: 245; z: loft.back + 4; wide: 420; high: 210; age: loft.age }
    component Creeper: Part {  // a climbing plant
        id: creeper
        property real phase
        y: 440
        z: loft.back + 18
        eulerRotation.z: 3 * Math.sin(loft.age + phase)
        TubeShape { path: [[0, 0, 0], [-8, -60, 0], [6, -120, 0], [0, -170, 0]]; radii: [4, 4, 3, 2]; color: "#4faa63"; outlined: false }
        BallShape { at: "-20,-40,4"; size: "44,30,16"; color: "#5fbf6a" }
        BallShape { at: "20,-76,4"; size: "42,30,16"; color: "#82d67c" }
        BallShape { at: "-14,-112,4"; size: "40,28,16"; color: "#5fbf6a" }
        BallShape { at: "14,-148,4"; size: "34,26,16"; color: "#82d67c" }
    }
    Creeper { x: -460; phase: 0 }
    Creeper { x: -390; phase: 2; scale: Qt.vector3d(1, 0.7, 1) }
    Creeper { x: 400; phase: 1; scale: Qt.vector3d(1, 0.8, 1) }
    Creeper { x: 465; phase: 3 }
    Part {  // a poster
        outlined: false
        BoxShape { at: "340,230,-266"; size: "90,120,6"; round: 2; color: Look.panel }
        PlateShape { at: "340,214,-261"; outline: [[-30, -30], [-18, -30], [-18, 6], [-6, 6], [-6, -30], [6, -30], [6, 24], [18, 24], [18, -30], [30, -30], [30, -34], [-30, -34]]; size: "1,1,3"; smooth: false; color: Look.primary }
        StarShape { at: "340,262,-261"; points: 5; reach: 16; color: Look.gold }
    }
}
