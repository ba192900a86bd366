import QtQuick
import Orvanta

// A side of the dead zone. It stands at x = 0, and its teeth point to the right, at those who are still safe. While it is out
// of sight, the edge of the screen glows where it comes near.
Item {
    id: edge
    property color color
    property real threat: 1   // 0 if it can't reach the player
    property real length      // of the screen's edge
    property real depth       // of what is seen behind it; below 0 while it is out of sight
    property real room        // between it and the side across; where that ends are the last two runners
    readonly property real solid: Math.max(0, Math.min(1, (room - 200) / 300))
    readonly property int tooth: 60

    visible: opacity > 0
    opacity: threat
    Behavior on opacity { NumberAnimation { duration: 2 * Look.screen } }

    Item {
        y: -edge.length / 2
        height: edge.length
        visible: edge.depth > -edge.tooth
        Rectangle {
            x: -width
            width: Math.max(edge.depth, 0)
            height: parent.height
            color: "#6c30062c"
        }
        Rectangle { x: -width; width: 50; height: parent.height; color: edge.color; opacity: edge.solid }
        Image {
            opacity: edge.solid
            x: -4
            width: edge.tooth
            height: parent.height
            source: Qt.resolvedUrl("../icons/teeth.svg")
            sourceSize: Qt.size(edge.tooth, 2 * edge.tooth)
            fillMode: Image.TileVertically
        }
    }
    DeadzoneEdgeGlow {
        color: edge.color
        x: -edge.depth
        y: -edge.length / 2
        height: edge.length
        nearness: edge.depth < 0 ? 1 + edge.depth / 260 : 0
    }
}
