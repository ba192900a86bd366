import QtQuick
import Orvanta

// The button beside the joystick that switches autorun on and off.
RoundButton {
    property bool runs: false
    objectName: "_autorun"
    anchors { left: parent.left; bottom: parent.bottom; margins: Look.gap }
    icon: Qt.resolvedUrl("buttons/icons/autorun.svg")
    color: runs ? Look.good : Look.secondary
    Game.components: [{ type: "OVAutorunToggle" }]
}
