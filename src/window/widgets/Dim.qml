import QtQuick
import Orvanta

// Darkens what lies below it. Leaves out the rectangle `hole`, so that a part that is covered anyway costs no
// drawing time.
Item {
    id: dim
    property rect hole

    anchors.fill: parent
    component Part: Rectangle { color: Look.dim }
    Part { width: dim.width; height: dim.hole.top }
    Part { y: dim.hole.bottom; width: dim.width; height: dim.height - y }
    Part { y: dim.hole.top; width: dim.hole.left; height: dim.hole.height }
    Part { x: dim.hole.right; y: dim.hole.top; width: dim.width - x; height: dim.hole.height }
}
