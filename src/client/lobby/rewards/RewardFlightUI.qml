import QtQuick
import Orvanta

// The icon hops up, falls to its target and disappears in a puff of stars.
Item {
    id: flight
    property real fromX
    property real fromY
    property real toX
    property real toY
    property real progress: 0  // of the flight from the start to the target, from 0 to 1
    property real pop: 0       // of the stars that spread from the target, from 0 to 1

    Picture {
        objectName: "_icon"
        readonly property real rush: flight.progress * flight.progress
        x: flight.fromX + (flight.toX - flight.fromX) * rush - width / 2
        y: flight.fromY + (flight.toY - flight.fromY) * rush - 260 * Math.sin(Math.PI * flight.progress) * (1 - rush) - height / 2
        width: 170
        height: 170
        scale: 1 - 0.55 * rush
        visible: flight.progress < 1
    }
    Repeater {
        model: 8
        Rectangle {
            required property int index
            readonly property real angle: index * Math.PI / 4
            x: flight.toX + 110 * flight.pop * Math.cos(angle) - 12
            y: flight.toY + 110 * flight.pop * Math.sin(angle) - 12
            width: 24
            height: 24
            radius: 12
            color: Look.gold
            scale: 1 - flight.pop
            visible: flight.pop > 0
        }
    }
    SequentialAnimation {
        objectName: "Fly"
        NumberAnimation { target: flight; property: "progress"; from: 0; to: 1; duration: 640 }
        ScriptAction { script: flight.Game.call("Landed") }
        NumberAnimation { target: flight; property: "pop"; from: 0; to: 1; duration: 360; easing.type: Easing.OutCubic }
        ScriptAction { script: flight.Game.call("Gone") }
    }
}
