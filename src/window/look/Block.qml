import QtQuick
import Orvanta

// The background of a button: a toy block that stands up from the screen and goes down while it is pressed.
// Items in the block move with it.
Item {
    id: block

    property color color: Look.secondary
    property real radius: Look.radius
    property real depth: Look.depth
    property bool pressed: false
    default property alias content: face.data

    Rectangle {  // the block's side; its upper part isn't drawn while the face covers it
        readonly property bool isCovered: face.y === 0 && block.parent?.opacity === 1
        y: parent.height - height
        width: parent.width
        height: isCovered ? Math.min(parent.height, 2 * radius + block.depth) : parent.height
        visible: block.depth > 0
        radius: block.radius
        color: Qt.darker(block.color, 1.32)
    }
    Rectangle {
        id: face
        y: block.pressed ? block.depth * 0.8 : 0
        width: block.width
        height: block.height - block.depth
        radius: block.radius
        color: block.color
        Behavior on y { NumberAnimation { duration: Look.instant } }

        Rectangle {  // a highlight, as from a light above
            x: block.radius * 0.7
            y: 6
            width: parent.width - 2 * x
            height: Math.min(parent.height * 0.3, 18)
            radius: height / 2
            color: "#38ffffff"
        }
    }
}
