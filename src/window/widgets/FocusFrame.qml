import QtQuick
import Orvanta

// The frame around the item that has the focus of keyboard and gamepad. It glides when the focus moves. All
// menus share one frame, which KeyFocus creates and updates.
Item {
    id: frame
    property rect target  // the focused item's rectangle; updated in each frame, since the item may move
    property rect last    // where the frame was when the focus moved
    property real remaining: 0  // the share of the way from `last` to `target` that is left
    property real corner  // the radius of the focused item's corners
    readonly property real defaultCorner: Look.radius
    property bool shown: false
    readonly property int gap: 8  // between the item and the outer edge of the frame

    function between(last: real, target: real): real { return target + remaining * (last - target) }
    function glideFromHere() {
        if (!shown) return
        last = Qt.rect(x + gap, y + gap, width - 2 * gap, height - 2 * gap)
        remaining = 1
        glide.restart()
    }

    z: 2000  // above lifted items
    x: between(last.x, target.x) - gap
    y: between(last.y, target.y) - gap
    width: between(last.width, target.width) + 2 * gap
    height: between(last.height, target.height) + 2 * gap
    visible: shown

    NumberAnimation { id: glide; target: frame; property: "remaining"; from: 1; to: 0; duration: 1.5 * Look.instant; easing.type: Easing.OutBack }

    Rectangle {
        anchors { fill: parent; margins: -3 }
        radius: frame.corner + frame.gap + 3
        color: "transparent"
        border { color: Look.ink; width: 14 }
    }
    Rectangle {
        anchors.fill: parent
        radius: frame.corner + frame.gap
        color: "transparent"
        border { color: Look.gold; width: 8 }
    }
}
