import QtQuick
import Orvanta

// The close button in the corner of a panel: `CloseButton { parent: popup.panel }`.
RoundButton {
    leadsOut: true
    audioID: 20002
    anchors { right: parent.right; top: parent.top; margins: Look.gap }
    icon: Qt.resolvedUrl("../../hud/icons/cross.svg")
    color: Look.field
}
