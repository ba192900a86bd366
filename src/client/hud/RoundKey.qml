import QtQuick
import Orvanta

// Shows the key for a round button at its lower edge.
KeyCap {
    anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.bottom }
    height: 40
}
