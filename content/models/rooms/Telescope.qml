import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A telescope.
Furniture {
    id: scope
    Part {
        BoxShape { at: "0,50,22"; turn: "-16,0,0"; size: "12,110,12"; round: 5; color: "#9a6240" }
        BoxShape { at: "-20,50,-12"; turn: "10,0,14"; size: "12,110,12"; round: 5; color: "#9a6240" }
        BoxShape { at: "20,50,-12"; turn: "10,0,-14"; size: "12,110,12"; round: 5; color: "#9a6240" }
    }
    Part {
        y: 112
        eulerRotation: Qt.vector3d(0, scope.isUsed ? 14 * Math.sin(scope.used * 0.9) : 0, 24)
        TurnedShape { turn: "0,0,-90"; profile: [[26, 90], [26, 30], [18, 26], [18, -50], [1, -50]]; color: Look.reru }
        TurnedShape { turn: "0,0,-90"; profile: [[28, 94], [32, 90], [32, 74], [26, 72]]; color: Look.gold }
    }
}
