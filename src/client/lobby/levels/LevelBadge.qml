import QtQuick
import Orvanta

// A star as the background of a level number.
Item {
    Picture { anchors { fill: parent; margins: -8 } source: Qt.resolvedUrl("level.svg") }
}
