import QtQuick
import Orvanta

// Where the left thumb can bring up a stick.
Item {
    id: area
    property real maxRange: 110
    property real pressedOpacity: 0.9
    readonly property real restingOpacity: parent?.movable ? 1 : 0   // in the settings there is nothing to touch

    width: 820
    height: 800
    anchors { left: parent.left; bottom: parent.bottom }
    Rectangle {
        objectName: "_base"
        property point pivot: Qt.point(0.5, 0.5)
        x: 120
        y: 360
        width: 340
        height: 340
        radius: width / 2
        opacity: knob.opacity
        color: Qt.alpha(Look.secondary, 0.25)
        border { color: Look.panel; width: 8 }
    }
    Item {
        id: knob
        objectName: "_knob"
        x: 215
        y: 455
        width: 150
        height: 150
        opacity: area.restingOpacity
        Block { anchors.fill: parent; radius: width / 2; color: Look.secondary }
    }
}
