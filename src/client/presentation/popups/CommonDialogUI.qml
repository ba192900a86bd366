import QtQuick
import Orvanta

PopupFrame {
    Label {
        objectName: "_messageTxt"
        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.max(560, Math.min(implicitWidth, 1000))
        topPadding: Look.gap
        bottomPadding: Look.gap
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
    }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Look.gap
        PushButton { objectName: "_btnCancel"; text: Words.btn_no }
        PushButton { objectName: "_btnConfirm"; text: Words.btn_yes; color: Look.primary }
    }
}
