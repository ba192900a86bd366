import QtQuick
import Orvanta

// In the corner of what it closes: `CloseButton { parent: popup.panel }`.
RoundButton {
    leadsOut: true
    audioID: 20002
    anchors { right: parent.right; top: parent.top; margins: Look.gap }
    icon: Qt.resolvedUrl("../../hud/icons/cross.svg")
    color: Look.field
}
