import QtQuick
import Orvanta

Item {
    width: 1720
    height: 380
    ScrollArea {
        objectName: "_scrollListUI"
        property real contentSpace: 16
        anchors.fill: parent
        horizontal: true
        vertical: false
        clip: contentWidth > width
    }
}
