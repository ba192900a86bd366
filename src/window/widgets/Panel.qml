import QtQuick
import Orvanta

// The back of what belongs together.
TouchArea {
    property alias color: back.color
    Rectangle {
        id: back
        anchors.fill: parent
        radius: Look.radius
        color: Look.panel
    }
}
