import QtQuick
import Orvanta

// Beside the stick: whether the runner runs by himself.
RoundButton {
    property bool runs: false
    objectName: "_autorun"
    anchors { left: parent.left; bottom: parent.bottom; margins: Look.gap }
    icon: Qt.resolvedUrl("buttons/icons/autorun.svg")
    color: runs ? Look.good : Look.secondary
    Game.components: [{ type: "OVAutorunToggle" }]
}
