import QtQuick
import Orvanta

PopupFrame {
    id: popup
    dim.visible: false

    SkinPreview { id: preview; objectName: "_preview" }
    CloseButton { objectName: "_btnClose"; parent: popup.panel }
    LobbyBackground { parent: popup; z: -1; color: preview.tint }  // in place of the stage: one runner at a time
}
