import QtQuick
import Orvanta

Item {
    id: slot
    property real taken: 0

    implicitWidth: 152
    implicitHeight: 156

    ButtonArea {
        id: button
        objectName: "_button"
        anchors.fill: parent
        preferred: slot.taken > 0
        onHoveredChanged: if (hovered) slot.Game.call("Hovered")
        Block {
            anchors.fill: parent
            radius: Look.radius
            color: slot.taken ? Look.primary : Look.panel
            pressed: button.pressed
            Picture { objectName: "_icon"; x: 30; y: 8; width: 92; height: 92 }
            Label {
                objectName: "_name"
                anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 8 }
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 16
                color: slot.taken ? Look.textOnColor : Look.text
                font { pixelSize: 24; weight: Look.heavy }
            }
        }
    }
    ButtonArea {
        objectName: "_btnInfo"
        anchors { right: parent.right; top: parent.top; margins: 4 }
        width: 46
        height: 46
        Rectangle { anchors { fill: parent; margins: 5 } radius: 18; color: Look.secondary }
        Label { anchors.centerIn: parent; text: "?"; color: Look.textOnColor; font { pixelSize: 24; weight: Look.heavy } }
    }
}
