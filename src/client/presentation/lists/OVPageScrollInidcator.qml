import QtQuick
import Orvanta

Row {
    id: dots
    property real page: 0
    property real last: 0
    property color color: Look.secondary
    property color rest: Look.edge
    spacing: 12
    Repeater {
        model: dots.last + 1
        Rectangle {
            readonly property bool isHere: index === dots.page
            width: isHere ? 44 : 18
            height: 18
            radius: 9
            color: isHere ? dots.color : dots.rest
            Behavior on width { NumberAnimation { duration: Look.screen; easing.type: Easing.OutCubic } }
        }
    }
}
