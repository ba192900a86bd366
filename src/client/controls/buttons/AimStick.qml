import QtQuick
import Orvanta

// A joystick that lies on an ability's button while the ability can be aimed; see OVJoystick.
Item {
    id: stick
    required property string control
    readonly property real range: 150  // points on the screen, whatever the button's scale

    objectName: "_aim"
    width: 190
    height: 190
    visible: false
    Game.components: [{ type: "OVJoystick", control: control, maxRange: range, pressedOpacity: 1, cancelBuffer: 60 }]

    Picture { anchors { fill: parent; margins: -38 } source: Qt.resolvedUrl("icons/aim.svg") }
    Rectangle {
        anchors.centerIn: parent
        width: 2 * stick.range / (stick.parent?.scale ?? 1)
        height: width
        radius: width / 2
        opacity: knob.opacity
        color: Look.shadow
        border { color: Look.panel; width: 6 }
    }
    Item {
        id: knob
        objectName: "_knob"
        x: 35
        y: 35
        width: 120
        height: 120
        opacity: 0
        Block { anchors.fill: parent; radius: width / 2; color: Look.doze }
    }
    Rectangle {  // lifting the finger here cancels the aiming
        objectName: "_cancelArea"
        readonly property real distance: 480
        property real chosen: 0  // 1 while the finger is here
        property bool isBelow: false  // whether it is below the stick, because there is no room above
        x: 20
        y: 20 + (isBelow ? distance : -distance)
        width: 150
        height: 150
        radius: width / 2
        visible: false
        onVisibleChanged: isBelow = stick.mapFromItem(null, 0, 0).y > -distance
        scale: chosen ? 1.3 : 1
        Behavior on scale { NumberAnimation { duration: Look.instant } }
        color: Look.panel
        border { color: chosen ? Look.bad : Look.ink; width: chosen ? 12 : 6 }
        Picture { anchors { fill: parent; margins: 40 } source: Qt.resolvedUrl("../../hud/icons/cross.svg") }
    }
}
