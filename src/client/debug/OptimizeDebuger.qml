import QtQuick
import Orvanta

Panel {
    anchors { top: parent.top; bottom: parent.bottom; right: parent.right; margins: Look.margin }
    width: 760
    ScrollArea {
        anchors { fill: parent; margins: Look.gap }
        contentWidth: width
        contentHeight: list.height
        Column { id: list; objectName: "_list"; spacing: 4 }
    }
}
