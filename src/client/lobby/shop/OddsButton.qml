import QtQuick
import Orvanta

// Opens a web page with the odds of the loot boxes.
PushButton {
    anchors { right: parent.right; rightMargin: Look.margin; bottom: parent.bottom; bottomMargin: 28 }
    implicitWidth: Look.touch
    text: "%"
}
