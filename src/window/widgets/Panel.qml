import QtQuick
import Orvanta

// The back of what belongs together.
TouchArea {
    property alias color: back.color
    property alias radius: back.radius
    Rectangle {  // its shadow, and of that no more than shows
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
