import QtQuick
import Orvanta

// A part that circles around a head. It doesn't turn, so it always faces the viewer.
Part {
    required property real age
    property real start       // from 0 to 1, where on the circle the part starts
    readonly property real angle: 2 * Math.PI * (start + age * 0.8)

    position: Qt.vector3d(52 * Math.cos(angle), 10 * Math.sin(angle), 52 * Math.sin(angle))
}
