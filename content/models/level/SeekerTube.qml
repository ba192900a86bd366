import QtQuick
import Orvanta
import Orvanta.Models

// The barrel of a shooter that fires rockets which follow their target. It has an eye.
Barrel {
    id: tube

    Part {
        BoxShape { at: "-4,0,0"; size: "84,70,70"; round: 10; color: "#c9d4e6" }
        BoxShape { at: "34,0,0"; size: "16,82,82"; round: 7; color: Look.secondary }
        TurnedShape { at: "24,0,0"; turn: "0,0,-90"; smooth: false; profile: [[1,42],[14,36],[24,22],[28,8]]; color: "#fff1df" }
        TubeShape { path: [[-20,34,0],[-20,58,0]]; radii: [4]; color: "#4a3f78" }
    }
    Part {
        x: -20; y: 62
        eulerRotation.y: tube.age * 140
        TurnedShape { turn: "90,0,0"; profile: [[1,2],[16,9],[22,12],[18,4],[1,-4]]; color: Look.gold }
    }
}
