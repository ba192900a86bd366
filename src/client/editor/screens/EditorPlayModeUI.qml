import QtQuick
import Orvanta

ScreenFrame {
    PushButton {
        objectName: "_btnClose"
        anchors { right: parent.right; top: parent.top; margins: Look.margin }
        text: Words.editor_build
        color: Look.primary
        RoundKey { action: "Disconnect" }
    }
}
