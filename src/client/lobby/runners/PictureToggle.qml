import QtQuick
import Orvanta

// Switches from the runner's 3D model to a picture.
ToggleArea {
    id: toggle
    readonly property real corner: height / 2
    implicitWidth: 84
    implicitHeight: 84

    Block {
        anchors.fill: parent
        radius: height / 2
        color: toggle.on ? Look.secondary : Look.panel
        Picture {
            anchors.centerIn: parent
            width: 46
            height: 46
            source: toggle.on ? Qt.resolvedUrl("icons/picture_on.svg") : Qt.resolvedUrl("icons/picture.svg")
        }
    }
}
