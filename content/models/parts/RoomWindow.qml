import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A window that shows hills and a passing cloud.
Part {
    id: pane
    property real wide: 190
    property real high: 170
    property color frame: Look.panel
    property color air: "#a9e2ff"
    property color hills: "#7fd08a"
    property real age: 0
    outlined: false
    BoxShape { size: Qt.vector3d(pane.wide + 26, pane.high + 26, 10); round: 5; color: pane.frame }
    BoxShape { at: "0,0,6"; size: Qt.vector3d(pane.wide, pane.high, 6); round: 1; color: pane.air; glow: 0.85 }
    PlateShape {
        at: Qt.vector3d(0, -pane.high / 2, 10)
        outline: [[-0.5, 0], [0.5, 0], [0.5, 40], [0.4, 50], [0.3, 54], [0.2, 52], [0.1, 46], [0, 38], [-0.1, 33], [-0.2, 31], [-0.3, 34], [-0.4, 41], [-0.5, 50]].map(([x, y]) => [x * pane.wide, y])
        smooth: false
        size: "1,1,2"
        color: pane.hills
        glow: 0.5
    }
    Part {
        outlined: false
        x: (pane.wide / 2 - 44) * Math.sin(pane.age * 0.12)
        y: pane.high * 0.2
        z: 10
        PlateShape { outline: [[-40, -9], [40, -9], [42, 4], [22, 10], [8, 20], [-14, 14], [-40, 6]]; size: "1,1,2"; color: Look.panel; glow: 0.9 }
    }
    Part {
        outlined: false
        BoxShape { at: "0,0,14"; size: Qt.vector3d(9, pane.high, 8); round: 2; color: pane.frame }
        BoxShape { at: "0,0,14"; size: Qt.vector3d(pane.wide, 9, 8); round: 2; color: pane.frame }
        BoxShape { at: Qt.vector3d(0, -pane.high / 2 - 14, 16); size: Qt.vector3d(pane.wide + 50, 14, 36); round: 5; color: pane.frame }
    }
}
