import QtQuick
import Orvanta

Column {
    id: page
    property bool waiting: false  // whether a reward can be claimed
    spacing: Look.gap
    Item {
        width: days.width
        height: text.height
        Label { id: text; text: page.waiting ? Words.attendance_today : left.text === "" ? " " : Words.attendance_text }
        Label { id: left; objectName: "_txtRemaingTime"; anchors.right: parent.right; color: Look.textFaint }
    }
    ScrollArea {
        id: days
        objectName: "_scroll"
        property real contentSpace: 16
        horizontal: true
        vertical: false
        clip: contentWidth > width  // lets the glow reach beyond the list if nothing has to scroll
        width: 7 * 232 + 6 * 16
        height: 570
    }
}
