import QtQuick
import Orvanta

// A star for the level that stands in it.
Item {
    Picture { anchors { fill: parent; margins: -8 } source: Qt.resolvedUrl("level.svg") }
}
