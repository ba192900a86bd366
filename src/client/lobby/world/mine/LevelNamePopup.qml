import QtQuick
import Orvanta

PopupFrame {
    id: popup
    property string confirm

    TextField { objectName: "_inputNewLevelName"; width: 820; height: 120; hint: Words.map_name_hint }
    Label { text: Words.map_name_rule; color: Look.textFaint; font.pixelSize: Look.small }
    Row {
        anchors.right: parent.right
        spacing: Look.gap
        PushButton { objectName: "_btnClose"; text: Words.btn_cancel }
        PushButton { objectName: "_btnConfirm"; text: popup.confirm; color: Look.primary; preferred: true; width: 360 }
    }
}
