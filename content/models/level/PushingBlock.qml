import QtQuick
import Orvanta

// A heavy chest, two cells wide and high. The arrows show that runners can push it in both directions.
Toy {
    Part {
        BoxShape { size: "196,196,140"; round: 18; color: "#9a86d8" }
        BoxShape { at: "0,86,0"; size: "200,28,146"; round: 10; color: "#5b3a86" }
        BoxShape { at: "0,-86,0"; size: "200,28,146"; round: 10; color: "#5b3a86" }
        PlateShape { at: "-46,0,72"; outline: [[-38,0],[0,-36],[0,-14],[30,-14],[30,14],[0,14],[0,36]]; size: "0,0,10"; smooth: false; round: 3; color: Look.gold }
        PlateShape { at: "46,0,72"; turn: "0,0,180"; outline: [[-38,0],[0,-36],[0,-14],[30,-14],[30,14],[0,14],[0,36]]; size: "0,0,10"; smooth: false; round: 3; color: Look.gold }
    }
}
