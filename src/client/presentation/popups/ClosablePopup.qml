import QtQuick
import Orvanta

// A popup that one can leave at any time: by the cross in its corner, by a press beside it, or with the back key.
PopupFrame {
    id: popup
    property string closeName: "_btnClose"

    PopupCloser { parent: popup.dim }
    CloseButton { objectName: popup.closeName; parent: popup.panel }
}
