import QtQuick
import Orvanta

// A stick for the left thumb.
Item {
    property real maxRange: 110

    width: 340
    height: 340
    anchors { left: parent.left; bottom: parent.bottom; margins: 2 * Look.margin }
    Rectangle {
        anchors.fill: parent
        radius: width / 2
        color: Qt.alpha(Look.secondary, 0.25)
        border { color: Look.panel; width: 8 }
    }
    Item {
        objectName: "_knob"
        x: 95; y: 95; width: 150; height: 150
        Block { anchors.fill: parent; radius: width / 2; color: Look.secondary }
    }
}
