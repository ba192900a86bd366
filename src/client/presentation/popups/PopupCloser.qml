import QtQuick
import Orvanta

// The area around a popup. A click there closes the popup.
TouchArea {
    objectName: "_beside"
    anchors.fill: parent
    Game.components: [{ type: "PopupCloser" }]
}
