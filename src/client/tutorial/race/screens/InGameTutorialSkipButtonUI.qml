import QtQuick
import Orvanta

ScreenFrame {
    PushButton {
        objectName: "_btnSkip"
        // Beside the menu button.
        anchors { right: parent.right; top: parent.top; topMargin: Look.gap; rightMargin: 160 }
        height: 80
        text: Words.intro_skip
        RoundKey { action: "PlayerReady" }
    }
}
