import QtQuick
import Orvanta

// Words that stand in front of the race itself: light, with a dark edge, so that they can be read on anything.
Item {
    id: label
    property string text
    property color color: Look.textOnColor
    property int size: Look.huge
    readonly property real edge: size / 14

    implicitWidth: face.implicitWidth
    implicitHeight: face.implicitHeight

    component Letters: Label {
        text: label.text
        font { pixelSize: label.size; weight: Look.heavy }
    }
    Repeater {
        model: 8
        Letters {
            x: label.edge * Math.cos(index * Math.PI / 4)
            y: label.edge * (Math.sin(index * Math.PI / 4) + 0.5)
            color: Look.ink
        }
    }
    Letters { id: face; color: label.color }
}
