import QtQuick
import Orvanta

ScreenFrame {
    Column {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 200  // below the runners at the top
        spacing: 4
        BigLabel { objectName: "_txtClock"; anchors.horizontalCenter: parent.horizontalCenter; size: Look.title }
        BigLabel { objectName: "_txtReadyPlayers"; anchors.horizontalCenter: parent.horizontalCenter; size: Look.body; color: Look.gold }
    }
    PushButton {
        objectName: "_btnReady"
        // Beside the menu button.
        anchors { right: parent.right; top: parent.top; topMargin: Look.gap; rightMargin: 160 }
        color: Look.primary
        RoundKey { action: "PlayerReady" }
    }
}
