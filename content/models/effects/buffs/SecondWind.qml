import QtQuick
import Orvanta

// The spare heart of a runner who would get up again after losing all health.
Toy {
    id: wind
    readonly property real beat: 0.12 * Math.pow(Math.max(Math.sin(wind.age * 7), 0), 4)

    Part {
        position: Qt.vector3d(-94, 112 + 6 * Math.sin(wind.age * 3), 0)
        scale: Qt.vector3d(1, 1, 1).times(1.1 + wind.beat)
        PlateShape { outline: [[0,-30],[26,-6],[30,10],[22,22],[10,22],[0,12],[-10,22],[-22,22],[-30,10],[-26,-6]]; size: "0,0,14"; round: 4; color: "#2fbf71"; glow: 0.4 }
        PlateShape { at: "0,0,10"; outline: [[-4,-20],[13,5],[3,5],[7,18],[-13,-4],[-2,-4]]; size: "0,0,5"; round: 1; smooth: false; color: Look.gold; glow: 0.8; twin: true; outlined: false }
    }
}
