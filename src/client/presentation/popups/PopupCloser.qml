import QtQuick
import Orvanta

// Lies around a popup: a press there closes it.
TouchArea {
    objectName: "_beside"
    anchors.fill: parent
    Game.components: [{ type: "PopupCloser" }]
}
