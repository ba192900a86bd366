import QtQuick
import Orvanta

// One side of the dead zone. The border is at x = 0, and its teeth point to the right, into the safe area.
// While the border is out of view, the edge of the screen glows when it comes near.
Item {
    id: edge
    property color color
    property real threat: 1  // 0 if this side can't reach the player
    property real length  // length of the screen's edge
    // Width of the visible part of the dead zone; negative while the border is out of view.
    property real depth
    property real room  // distance to the opposite side; the border fades when that gets small
    readonly property real borderOpacity: Math.max(0, Math.min(1, (room - 200) / 300))
    readonly property int tooth: 60  // length of the teeth
    readonly property int glowDistance: 260  // the edge of the screen glows if the border is nearer than this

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
        Rectangle { x: -width; width: 50; height: parent.height; color: edge.color; opacity: edge.borderOpacity }
        Image {
            opacity: edge.borderOpacity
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
        nearness: edge.depth < 0 ? 1 + edge.depth / edge.glowDistance : 0
    }
}
