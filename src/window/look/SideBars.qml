import QtQuick
import Orvanta

// The bars beside the game's picture in a window that isn't 16:9, with a pattern of toy blocks.
Item {
    id: bars
    property rect picture             // the game's picture, in the window's coordinates
    readonly property bool areVertical: picture.x > 0
    readonly property real unit: picture.height / 1080  // the size of a screen point in the window

    anchors.fill: parent
    component Bar: Rectangle {
        color: Qt.darker(Look.ink, 1.15)
        clip: true
        Image {
            anchors.fill: parent
            source: Qt.resolvedUrl("side_bars.svg")
            sourceSize: Qt.size(240 * bars.unit, 240 * bars.unit)
            fillMode: Image.Tile
            horizontalAlignment: Image.AlignLeft
            verticalAlignment: Image.AlignTop
        }
    }
    Bar {
        width: bars.areVertical ? bars.picture.x : bars.width
        height: bars.areVertical ? bars.height : bars.picture.y
        Edge { x: bars.areVertical ? parent.width - width : 0; y: bars.areVertical ? 0 : parent.height - height }
    }
    Bar {
        x: bars.areVertical ? bars.picture.right : 0
        y: bars.areVertical ? 0 : bars.picture.bottom
        width: bars.width - x
        height: bars.height - y
        Edge {}
    }
    component Edge: Rectangle {       // the border between a bar and the picture
        width: bars.areVertical ? 8 * bars.unit : parent.width
        height: bars.areVertical ? parent.height : 8 * bars.unit
        color: Qt.darker(Look.ink, 1.8)
    }
}
