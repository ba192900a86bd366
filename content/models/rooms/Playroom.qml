import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A playroom with wallpaper and a frieze of flags.
RoomShell {
    id: playroom
    wide: 900; deep: 500; high: 410
    wall: "#bfe3ff"; boards: "#e0a878"; slab: Look.secondary

    Part {
        outlined: false
        x: -400
        row: 9
        BoxShape { at: Qt.vector3d(0, 205, playroom.back + 1); size: "44,408,3"; round: 1; color: "#d3ecff" }
    }
    RoomWindow { x: -190; y: 225; z: playroom.back + 6; age: playroom.age }
    RoomWindow { x: 190; y: 225; z: playroom.back + 6; age: playroom.age + 20 }
    component Flags: Part {
        id: flags
        property color color
        y: 378
        z: playroom.back + 12
        eulerRotation.x: 4 * Math.sin(playroom.age * 1.6)
        row: 8
        outlined: false
        PlateShape { outline: [[-22, 0], [0, -44], [22, 0]]; size: "1,1,3"; smooth: false; color: flags.color }
    }
    Flags { x: -390; color: Look.dozavi }
    Flags { x: -340; color: Look.zivor }
}
