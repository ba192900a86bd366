import QtQuick
import Orvanta

// Text on top of the race or another busy background: light letters with a dark edge.
Item {
    id: label
    property string text
    property color color: Look.textOnColor
    property int size: Look.huge
    property Item fadingItem: label  // the item whose opacity is animated: the label or one around it
    readonly property real edge: size / 14  // the width of the dark edge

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
        // Without a layer, the dark edge would shine through the letters while they fade.
        layer.enabled: label.fadingItem.opacity > 0 && label.fadingItem.opacity < 1

        Repeater {  // the dark edge: copies of the text, moved into eight directions and a little down, like a shadow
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
