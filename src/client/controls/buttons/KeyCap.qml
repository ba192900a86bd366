import QtQuick
import Orvanta

// Shows the key or button for an action, or another text, as a key. Hidden while the player touches the
// screen.
Item {
    id: cap
    property string action
    property string text
    objectName: "_keyCap"
    width: Math.max(height, key.implicitWidth + 0.5 * height)
    height: 46
    Game.components: action ? [{ type: "KeyName", action: action }] : []

    Rectangle {
        anchors.fill: parent
        visible: cap.text !== ""
        radius: 0.3 * height
        color: Look.panel
        border { color: Look.ink; width: 4 }
        Label {
            id: key
            anchors.centerIn: parent
            text: cap.text
            font { pixelSize: 0.56 * cap.height; weight: Look.heavy }
        }
    }
}
