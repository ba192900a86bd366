import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// The base of rooms: floor and walls without a front, like a doll's house, on a floating slab.
Toy {
    id: shell
    property real wide: 900
    property real deep: 520
    property real high: 430
    property color boards: "#c98a5e"
    property color wall: "#ffe6bd"
    property color sideWall: Qt.darker(wall, 1.06)
    property color trim: Look.panel
    property color slab: "#7a5cff"
    readonly property real back: -deep / 2  // z of the back wall

    Part {
        outlined: false
        BoxShape { at: Qt.vector3d(0, -5, 0); size: Qt.vector3d(shell.wide, 10, shell.deep); round: 1; color: shell.boards }
        BoxShape { at: Qt.vector3d(0, shell.high / 2, shell.back - 12); size: Qt.vector3d(shell.wide + 48, shell.high, 24); round: 4; color: shell.wall }
        BoxShape { at: Qt.vector3d(-shell.wide / 2 - 12, shell.high / 2, 0); size: Qt.vector3d(24, shell.high, shell.deep); round: 4; color: shell.sideWall }
        BoxShape { at: Qt.vector3d(shell.wide / 2 + 12, shell.high / 2, 0); size: Qt.vector3d(24, shell.high, shell.deep); round: 4; color: shell.sideWall }
        BoxShape { at: Qt.vector3d(0, 12, shell.back + 4); size: Qt.vector3d(shell.wide, 26, 10); round: 4; color: shell.trim }
        BoxShape { at: Qt.vector3d(-shell.wide / 2 + 4, 12, 0); size: Qt.vector3d(10, 26, shell.deep); round: 4; color: shell.trim }
        BoxShape { at: Qt.vector3d(shell.wide / 2 - 4, 12, 0); size: Qt.vector3d(10, 26, shell.deep); round: 4; color: shell.trim }
    }
    Part {  // the gaps between the floorboards
        outlined: false
        z: shell.deep / 2 - 60
        eulerRotation.y: 90
        row: Math.floor(shell.deep / 100)
        BoxShape { at: "0,1,0"; size: Qt.vector3d(4, 2, shell.wide - 12); round: 1; color: Qt.darker(shell.boards, 1.18) }
    }
    Part {
        BoxShape { at: Qt.vector3d(0, -40, 0); size: Qt.vector3d(shell.wide + 90, 60, shell.deep + 60); round: 24; color: shell.slab }
        BoxShape { at: Qt.vector3d(0, -34, shell.deep / 2 + 22); size: Qt.vector3d(shell.wide + 96, 16, 30); round: 8; color: Look.gold }
    }
}
