import QtQuick
import Orvanta

// Who somebody is. A long name leaves room for the code.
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
