import QtQuick
import Orvanta
import Orvanta.Models

// A sign where players should use the wire to get up.
Toy {
    id: point

    Part {
        y: 6 * Math.sin(point.age * 4)
        RingShape { reach: 40; thick: 6; color: Look.secondary }
        PlateShape { turn: "0,0,-35"; outline: [[0,34],[-22,6],[-8,6],[-8,-26],[8,-26],[8,6],[22,6]]; size: "0,0,10"; round: 3; smooth: false; color: Look.gold }
    }
}
