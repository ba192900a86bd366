import QtQuick
import Orvanta

// A player's name and code. A long name is shortened, so that the code stays visible.
Row {
    id: line
    spacing: 10
    Label {
        objectName: "_groupSlotName"
        width: Math.min(implicitWidth, line.width - code.width - line.spacing)
        elide: Text.ElideRight
        font.weight: Look.heavy
    }
    Label { id: code; objectName: "_groupSlotCode"; color: Look.textFaint }
}
