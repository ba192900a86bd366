import QtQuick
import Orvanta
import Orvanta.Models

// Dozavi's skin "Midnight": stars on a dark coat, and a nightcap.
Dozavi {
    id: midnight

    coat: "#4453cf"
    horn: "#ffe27a"
    face: "#d9dcff"
    boot: "#ff8fb5"

    torso.data: [
        StarShape { at: "-24,94,41"; reach: 13; color: midnight.horn; glow: 0.7; twin: true; outlined: false },
        StarShape { at: "-30,52,43"; reach: 9; color: midnight.horn; glow: 0.7; twin: true; outlined: false }
    ]
    head.data: [
        BoxShape { at: "-2,12,0"; size: "78,20,66"; round: 10; color: "#ffffff" },
        TurnedShape { at: "-4,14,0"; turn: "0,0,14"; profile: [[1,50],[14,46],[24,28],[31,4],[30,-4],[1,-5]]; color: "#6d7bff" },
        Loose {
            on: midnight
            position: "-14,56,0"
            rest: 16
            TubeShape { path: [[4,-6,0],[-16,12,0],[-44,10,0],[-62,-12,0]]; radii: [17,14,9,5]; color: "#6d7bff" }
            BallShape { at: "-64,-20,0"; size: "30,30,30"; color: midnight.horn }
        }
    ]
}
