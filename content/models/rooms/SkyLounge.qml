import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A lounge above the clouds in the evening, with a string of lights and with stars.
RoomShell {
    id: lounge
    wide: 1140; deep: 580; high: 470
    wall: "#5b4bb8"; sideWall: "#4f3fa8"; boards: "#8f6bd8"; trim: Look.gold; slab: "#3b3a78"

    RoomWindow { y: 250; z: lounge.back + 4; wide: 520; high: 240; frame: Look.gold; air: "#ff9f8a"; hills: "#7a5cff"; age: lounge.age }
    component Star: Part {
        id: star
        property real phase
        readonly property real shine: 0.8 + 0.3 * Math.sin(lounge.age * 2 + phase)
        z: lounge.back + 6
        scale: Qt.vector3d(shine, shine, 1)
        outlined: false
        StarShape { points: 5; reach: 18; color: Look.gold; glow: 1 }
    }
    Star { x: -500; y: 380; phase: 0 }
    Star { x: -420; y: 250; phase: 1.4 }
    Star { x: -360; y: 400; phase: 2.6 }
    Star { x: 350; y: 395; phase: 0.8 }
    Star { x: 430; y: 270; phase: 3.3 }
    Star { x: 505; y: 370; phase: 2 }
    component Bulb: BallShape { size: "22,28,22"; color: Look.gold; glow: 1 }
    component PinkBulb: BallShape { size: "22,28,22"; color: "#ff9fcf"; glow: 1 }
    Part {
        z: 40
        outlined: false
        TubeShape { path: [[-570, 466, 0], [-300, 430, 0], [0, 414, 0], [300, 430, 0], [570, 466, 0]]; radii: [3]; color: Look.ink }
        Bulb { at: "-480,440,0" }
        PinkBulb { at: "-370,422,0" }
        Bulb { at: "-260,408,0" }
        PinkBulb { at: "-150,400,0" }
        Bulb { at: "-50,397,0" }
        PinkBulb { at: "50,397,0" }
        Bulb { at: "150,400,0" }
        PinkBulb { at: "260,408,0" }
        Bulb { at: "370,422,0" }
        PinkBulb { at: "480,440,0" }
    }
}
