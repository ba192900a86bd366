import QtQuick
import Orvanta

PopupFrame {
    property real buttonEnableTime: 1

    Label {
        objectName: "_messageTxt"
        Game.components: [{ type: "TMPUGUILink" }]
        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.max(560, Math.min(implicitWidth, 1000))
        topPadding: Look.gap
        bottomPadding: Look.gap
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
    }
    PushButton {
        objectName: "_closeBtn"
        anchors.horizontalCenter: parent.horizontalCenter
        text: Words.btn_ok
        color: Look.primary
    }
}
