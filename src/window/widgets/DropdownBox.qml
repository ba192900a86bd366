import QtQuick
import Orvanta

// Shows the chosen option. A click opens the list of all options.
ChoiceArea {
    id: box
    property bool open: false

    implicitWidth: 420
    implicitHeight: Look.touch
    opacity: interactable ? 1 : 0.4
    z: open ? 1 : 0
    onClicked: open = !open
    onVisibleChanged: if (!visible) open = false

    Rectangle { anchors.fill: parent; radius: Look.radius; color: Look.field }
    Label { x: Look.gap; height: parent.height; text: box.options[box.value] ?? "" }
    Label {
        anchors { right: parent.right; rightMargin: Look.gap }
        height: parent.height
        text: "\u25be"  // a small triangle that points down
        rotation: box.open ? 180 : 0
    }
    Panel {
        y: box.height + 8
        width: box.width
        height: list.height
        visible: box.open
        MenuArea { open: box.open; onCloseRequested: box.open = false }
        Column {
            id: list
            Repeater {
                model: box.options
                ButtonArea {
                    required property int index
                    required property string modelData
                    width: box.width
                    height: Look.touch
                    preferred: index === box.value
                    onClicked: { box.value = index; box.open = false }
                    Label {
                        x: Look.gap
                        height: parent.height
                        text: parent.modelData
                        font.weight: parent.index === box.value ? Look.heavy : Look.plain
                    }
                }
            }
        }
    }
}
