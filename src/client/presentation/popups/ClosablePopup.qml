import QtQuick
import Orvanta

// A popup that the player can close at any time: with the cross in its corner, a click beside it, or the back
// key.
PopupFrame {
    id: popup
    property string closeName: "_btnClose"

    PopupCloser { parent: popup.dim }
    CloseButton { objectName: popup.closeName; parent: popup.panel }
}
