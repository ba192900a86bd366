import QtQuick
import Orvanta

// The background of a popup, a card or another group of items. It takes touches, so that they don't reach
// what is behind it.
TouchArea {
    property alias color: back.color
    property alias radius: back.radius
    Rectangle {  // the shadow; only the part that the panel doesn't cover is drawn
        y: parent.height + Look.depth - height
        width: parent.width
        height: Math.min(parent.height, 2 * radius + Look.depth)
        radius: back.radius
        color: Look.shadow
    }
    Rectangle {
        id: back
        anchors.fill: parent
        radius: Look.radius
        color: Look.panel
    }
}
