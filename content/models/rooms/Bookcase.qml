import QtQuick
import QtQuick3D
import Orvanta
import Orvanta.Models

// A bookcase.
Toy {
    id: shelf
    component Book: BoxShape { size: "16,58,40"; round: 3; outlined: false }
    component Books: Part {
        Book { at: "-62,32,6"; color: Look.dozavi }
        Book { at: "-43,36,6"; size: "16,68,40"; color: Look.reru }
        Book { at: "-24,28,6"; size: "16,50,40"; color: Look.gold }
        Book { at: "-5,32,6"; color: Look.dudad }
        Book { at: "14,36,6"; size: "16,68,40"; color: Look.zuziru }
        Book { at: "37,31,6"; turn: "0,0,14"; color: Look.doze }
    }
    Part {
        BoxShape { at: "0,110,-22"; size: "190,220,10"; round: 3; color: "#9a6240" }
        BoxShape { at: "-92,110,0"; size: "14,224,56"; round: 5; color: "#b97a50" }
        BoxShape { at: "92,110,0"; size: "14,224,56"; round: 5; color: "#b97a50" }
        BoxShape { at: "0,6,0"; size: "190,12,56"; round: 4; color: "#b97a50" }
        BoxShape { at: "0,112,0"; size: "180,12,56"; round: 4; color: "#b97a50" }
        BoxShape { at: "0,220,0"; size: "204,14,62"; round: 5; color: "#b97a50" }
    }
    Books { y: 10 }
    Books { y: 116; x: 4 }
    Part {
        position: "40,228,0"
        TurnedShape { profile: [[26, 62], [20, 34], [7, 26], [7, 12], [20, 8], [22, 0]]; color: Look.gold }
    }
}
