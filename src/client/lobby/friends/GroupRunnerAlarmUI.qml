import QtQuick
import Orvanta

// Fills the friends button.
Item {
    Rectangle {  // friends who are online
        anchors { left: parent.left; top: parent.top; margins: -10 }
        width: Math.max(height, online.implicitWidth + 26)
        height: 48
        radius: 24
        visible: online.text !== "0"
        color: Qt.darker(Look.good, 1.35)
        border { color: Look.panel; width: 5 }
        Label { id: online; objectName: "_groupCount"; anchors.centerIn: parent; color: Look.textOnColor; font { pixelSize: Look.small; weight: Look.heavy } }
    }
    Rectangle {  // invitations and friend requests
        anchors { right: parent.right; top: parent.top; margins: -10 }
        width: Math.max(height, waiting.implicitWidth + 26)
        height: 48
        radius: 24
        visible: waiting.text !== "0"
        color: Look.bad
        border { color: Look.panel; width: 5 }
        Label { id: waiting; objectName: "_groupAlarm"; anchors.centerIn: parent; color: Look.textOnColor; font { pixelSize: Look.small; weight: Look.heavy } }
    }
}
