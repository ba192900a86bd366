import QtQuick
import Orvanta

// The key or button of an action, or another text on one. Who touches the screen sees none.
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
