import QtQuick
import Orvanta

// How likely is what in a box.
PushButton {
    anchors { right: parent.right; rightMargin: Look.margin; bottom: parent.bottom; bottomMargin: 28 }
    implicitWidth: Look.touch
    text: "%"
}
