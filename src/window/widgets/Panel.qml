import QtQuick
import Orvanta

// The back of what belongs together.
TouchArea {
    property alias color: back.color
    property alias radius: back.radius
    Rectangle {
        y: Look.depth
        width: parent.width
        height: parent.height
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
