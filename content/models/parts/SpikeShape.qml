import QtQuick
import Orvanta

// A spike that points away from the middle of its part.
TurnedShape {
    property real angle  // degrees from the top, counter-clockwise
    property real from   // distance of its base from the middle
    property real reach: 30

    at: Qt.vector3d(-from * Math.sin(angle * Math.PI / 180), from * Math.cos(angle * Math.PI / 180), 0)
    turn: Qt.vector3d(0, 0, angle)
    profile: [[2, reach], [reach / 2, -6]]
    color: Look.gold
}
