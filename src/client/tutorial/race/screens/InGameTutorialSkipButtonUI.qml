import QtQuick
import Orvanta

ScreenFrame {
    PushButton {
        objectName: "_btnSkip"
        anchors { right: parent.right; top: parent.top; topMargin: Look.gap; rightMargin: 160 }  // beside the menu
        height: 80
        text: Words.intro_skip
        RoundKey { action: "PlayerReady" }
    }
}
