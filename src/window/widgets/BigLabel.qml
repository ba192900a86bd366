import QtQuick
import Orvanta

// Words that stand in front of the race itself: light, with a dark edge, so that they can be read on anything.
Item {
    id: label
    property string text
    property color color: Look.textOnColor
    property int size: Look.huge
    property Item fades: label  // or what is around it, and takes it along
    readonly property real edge: size / 14

    implicitWidth: face.implicitWidth
    implicitHeight: face.implicitHeight

    component Letters: Label {
        text: label.text
        font { pixelSize: label.size; weight: Look.heavy }
    }
    Item {
        readonly property real margin: 2 * label.edge
        x: -margin
        y: -margin
        width: face.implicitWidth + 2 * margin
        height: face.implicitHeight + 2 * margin
        layer.smooth: true
        layer.enabled: label.fades.opacity > 0 && label.fades.opacity < 1  // or its edge would shine through its face

        Repeater {
            model: 8
            Letters {
                x: face.x + label.edge * Math.cos(index * Math.PI / 4)
                y: face.y + label.edge * (Math.sin(index * Math.PI / 4) + 0.5)
                color: Look.ink
            }
        }
        Letters { id: face; x: parent.margin; y: parent.margin; color: label.color }
    }
}
