import QtQuick
import Orvanta

Row {
    id: dots
    property real page: 0
    property real lastPage: 0
    property color color: Look.secondary  // of the current page's dot
    property color otherColor: Look.edge  // of the other dots
    spacing: 12
    Repeater {
        model: dots.lastPage + 1
        Rectangle {
            readonly property bool isCurrent: index === dots.page
            width: isCurrent ? 44 : 18
            height: 18
            radius: 9
            color: isCurrent ? dots.color : dots.otherColor
            Behavior on width { NumberAnimation { duration: Look.screen; easing.type: Easing.OutCubic } }
        }
    }
}
