import QtQuick
import Orvanta

// A toggle that looks like a switch.
ToggleArea {
    id: toggle
    readonly property real corner: height / 2
    implicitWidth: 1.75 * implicitHeight
    implicitHeight: 0.7 * Look.touch
    opacity: interactable ? 1 : 0.4

    Rectangle {
        anchors.fill: parent
        radius: height / 2
        color: toggle.on ? Look.good : Look.edge
        Behavior on color { ColorAnimation { duration: Look.instant } }
    }
    Block {
        readonly property int edge: 6
        x: toggle.on ? parent.width - width - edge : edge
        y: edge
        width: height
        height: parent.height - 2 * edge
        radius: height / 2
        depth: 6
        color: Look.panel
        Behavior on x { NumberAnimation { duration: Look.instant } }
    }
}
