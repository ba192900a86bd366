import QtQuick
import Orvanta

// At the lower edge of a round button: what to press instead.
KeyCap {
    anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.bottom }
    height: 40
}
