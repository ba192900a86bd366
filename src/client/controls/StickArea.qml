import QtQuick
import Orvanta

// The area in which a joystick appears when the left thumb touches it.
Item {
    id: area
    property real maxRange: 110
    property real pressedOpacity: 0.9
    // In the settings, the joystick is always visible.
    readonly property real restingOpacity: parent?.movable ? 1 : 0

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
