import QtQuick
import Orvanta

Item {
    id: slot
    // Set by the C++ class.
    property real chosen: 0         // 1 for the piece that the player builds with
    property real mayStartFocus: 0  // 1 if the focus of keyboard and gamepad can start here

    implicitWidth: 152
    implicitHeight: 156

    ButtonArea {
        id: button
        objectName: "_button"
        anchors.fill: parent
        preferred: slot.mayStartFocus > 0
        onHoveredChanged: if (hovered) slot.Game.call("Hovered")
        Block {
            anchors.fill: parent
            radius: Look.radius
            color: slot.chosen ? Look.primary : Look.panel
            pressed: button.pressed
            Picture { objectName: "_icon"; x: 30; y: 8; width: 92; height: 92 }
            Label {
                objectName: "_name"
                anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 8 }
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 16
                color: slot.chosen ? Look.textOnColor : Look.text
                font { pixelSize: 24; weight: Look.heavy }
            }
        }
    }
    ButtonArea {
        objectName: "_btnInfo"
        readonly property real corner: height / 2
        anchors { right: parent.right; top: parent.top }
        width: 72
        height: 72
        Rectangle {
            x: 22
            y: 6
            width: 44
            height: 44
            radius: height / 2
            color: Look.secondary
            Label { anchors.centerIn: parent; text: "?"; color: Look.textOnColor; font { pixelSize: 28; weight: Look.heavy } }
        }
    }
}
