import QtQuick
import Orvanta

Item {
    id: slot
    property real chosen: 0
    property real mayStartFocus: 0  // unused: the focus starts in the list of all pieces

    implicitWidth: 84
    implicitHeight: 84

    ButtonArea {
        id: button
        objectName: "_button"
        anchors.fill: parent
        onHoveredChanged: if (hovered) slot.Game.call("Hovered")
        Block {
            anchors.fill: parent
            radius: 20
            depth: 8
            color: slot.chosen ? Look.primary : Look.panel
            pressed: button.pressed
            Picture { objectName: "_icon"; x: 14; y: 9; width: 56; height: 56 }
        }
    }
}
