import QtQuick
import Orvanta

// Darkens the screen except for a hole. Four rectangles cover the area from the hole to the edges.
ScreenFrame {
    id: screen
    z: 1

    component Dim: Rectangle { color: Look.ink }
    Item { id: hole; objectName: "_blindRt"; property point pivot: Qt.point(0.5, 0.5) }
    Picture { anchors.fill: hole; source: Qt.resolvedUrl("../icons/blind_hole.svg") }
    Dim { width: screen.width; height: Math.max(0, hole.y) }
    Dim { y: hole.y + hole.height; width: screen.width; height: Math.max(0, screen.height - y) }
    Dim { y: hole.y; width: Math.max(0, hole.x); height: hole.height }
    Dim { x: hole.x + hole.width; y: hole.y; width: Math.max(0, screen.width - x); height: hole.height }
}
