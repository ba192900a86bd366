import QtQuick
import Orvanta

PopupFrame {
    id: popup
    dim.visible: false

    SkinPreview { id: preview; objectName: "_preview" }
    CloseButton { objectName: "_btnClose"; parent: popup.panel }
    // Hides the lobby's stage, where another model stands.
    LobbyBackground { parent: popup; z: -1; color: preview.tint }
}
