import QtQuick
import Orvanta

// A slider with a round knob.
SliderArea {
    id: slider
    readonly property real corner: height / 2
    implicitWidth: 480
    implicitHeight: 0.7 * Look.touch
    knob: height
    opacity: interactable ? 1 : 0.4

    Rectangle {
        anchors.verticalCenter: parent.verticalCenter
        width: parent.width
        height: parent.height / 3
        radius: height / 2
        color: Look.field
        Rectangle {
            width: handle.x + handle.width / 2
            height: parent.height
            radius: height / 2
            color: Look.secondary
        }
    }
    Block {
        id: handle
        x: slider.share * (slider.width - width)
        width: slider.knob
        height: slider.knob
        radius: height / 2
        depth: 7
        scale: slider.pressed ? 1.1 : 1
    }
}
