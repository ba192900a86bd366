import QtQuick
import Orvanta

PopupFrame {
    id: popup
    Label {
        objectName: "_txtDesc"
        width: 720
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.WordWrap
        bottomPadding: Look.gap
        font { pixelSize: Look.title; weight: Look.heavy }
    }
    PushButton { objectName: "_btnClose"; color: Look.primary; preferred: true; width: 720 }
    PushButton { objectName: "_btnControls"; text: Words.ingame_setting_controls; width: 720 }
    PushButton { objectName: "_btnReturnToLobby"; color: Look.bad; width: 720 }
}
