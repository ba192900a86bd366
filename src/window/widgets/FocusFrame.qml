import QtQuick
import Orvanta

// Shows what keys and gamepad would press, and glides there from the last one. There is only this one for all menus.
Item {
    id: frame
    property rect target
    property real corner
    readonly property real usualCorner: Look.radius
    property bool shown: false
    readonly property int gap: 8

    z: 2000
    x: target.x - gap
    y: target.y - gap
    width: target.width + 2 * gap
    height: target.height + 2 * gap
    visible: shown

    Behavior on x { enabled: frame.shown; Glide {} }
    Behavior on y { enabled: frame.shown; Glide {} }
    Behavior on width { enabled: frame.shown; Glide {} }
    Behavior on height { enabled: frame.shown; Glide {} }
    component Glide: NumberAnimation { duration: 1.5 * Look.instant; easing.type: Easing.OutBack }

    Rectangle {
        anchors { fill: parent; margins: -3 }
        radius: frame.corner + frame.gap + 3
        color: "transparent"
        border { color: Look.ink; width: 14 }
    }
    Rectangle {
        anchors.fill: parent
        radius: frame.corner + frame.gap
        color: "transparent"
        border { color: Look.gold; width: 8 }
    }
}
