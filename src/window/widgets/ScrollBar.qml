import QtQuick
import Orvanta

// The scroll bar that each ScrollArea creates by itself.
ScrollBarArea {
    id: bar
    Rectangle {
        anchors.fill: parent
        radius: Math.min(width, height) / 2
        color: Look.ink
        opacity: 0.3
    }
    Rectangle {
        x: bar.handle.x
        y: bar.handle.y
        width: bar.handle.width
        height: bar.handle.height
        radius: Math.min(width, height) / 2
        color: bar.pressed ? Look.secondary : Look.edge
        border { width: 2; color: Look.ink }
    }
}
