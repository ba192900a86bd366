import QtQuick
import Orvanta

// Pieces of confetti that burst upwards from this item's position and fall.
Item {
    id: confetti
    property real time: 1  // seconds since the burst

    function burst() { flight.restart() }

    Repeater {
        model: flight.running ? 26 : 0
        Rectangle {
            required property int index
            readonly property real angle: -Math.PI / 2 + 1.9 * Math.sin(index * 2.4)  // roughly upwards
            readonly property real speed: 900 + 620 * Math.sin(index * 7.1)
            x: Math.cos(angle) * speed * confetti.time
            y: (Math.sin(angle) * speed + 1500 * confetti.time) * confetti.time
            width: index % 3 ? 34 : 24
            height: index % 3 ? 18 : 24
            radius: index % 3 ? 4 : 12
            rotation: 90 * index + 500 * confetti.time * (index % 2 ? 1 : -1)
            color: [Look.gold, Look.panel, Look.primary, Look.doze, Look.veze][index % 5]
            scale: Math.min(1, (1.1 - confetti.time) * 4)
            antialiasing: true
        }
    }
    NumberAnimation { id: flight; target: confetti; property: "time"; from: 0; to: 1.1; duration: 1100 }
}
