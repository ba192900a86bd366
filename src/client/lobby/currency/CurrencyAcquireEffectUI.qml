import QtQuick
import Orvanta

// Icons burst out of the start position, then fly to the counter.
Item {
    id: effect
    property url source
    property real fromX
    property real fromY
    property real amount
    property real time: 0  // of the animation, from 0 to 1

    Repeater {
        model: flight.running ? Math.max(3, Math.min(12, Math.round(effect.amount / 20))) : 0
        Picture {
            required property int index
            readonly property real delay: 0.03 * index
            readonly property real flightProgress: Math.max(0, Math.min(1, (effect.time - delay) / 0.64))
            readonly property real burst: Math.min(1, flightProgress * 4)
            readonly property real rush: Math.pow(Math.max(0, flightProgress - 0.25) / 0.75, 2)
            readonly property real angle: index * 2.4  // successive icons burst in different directions
            width: 72
            height: 72
            visible: flightProgress < 1
            scale: 0.4 + 0.6 * burst
            x: (effect.fromX + 130 * burst * Math.cos(angle)) * (1 - rush) - width / 2
            y: (effect.fromY + 130 * burst * Math.sin(angle)) * (1 - rush) - height / 2
            source: effect.source
        }
    }
    SequentialAnimation {
        id: flight
        objectName: "Fly"
        NumberAnimation { target: effect; property: "time"; from: 0; to: 0.64; duration: 640 }
        ScriptAction { script: effect.Game.call("Landed") }
        NumberAnimation { target: effect; property: "time"; to: 1; duration: 360 }
    }
}
