import QtQuick
import Orvanta

// A part that goes round a head, and always faces the viewer.
Part {
    required property real age
    property real start       // share of the round
    readonly property real angle: 2 * Math.PI * (start + age * 0.8)

    position: Qt.vector3d(52 * Math.cos(angle), 10 * Math.sin(angle), 52 * Math.sin(angle))
}
