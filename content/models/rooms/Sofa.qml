import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A sofa for two.
Furniture {
    id: sofa
    property color cover: Look.dudad
    Part {
        BoxShape { at: "0,26,0"; size: "250,40,110"; round: 14; color: Qt.darker(sofa.cover, 1.15) }
        BoxShape { at: "0,84,-44"; size: "250,96,34"; round: 16; color: sofa.cover }
        BoxShape { at: "-130,50,0"; size: "34,78,114"; round: 16; color: sofa.cover }
        BoxShape { at: "130,50,0"; size: "34,78,114"; round: 16; color: sofa.cover }
        BoxShape { at: "-56,48,10"; size: "108,22,92"; round: 10; color: Qt.lighter(sofa.cover, 1.2) }
        BoxShape { at: "56,48,10"; size: "108,22,92"; round: 10; color: Qt.lighter(sofa.cover, 1.2) }
    }
}
