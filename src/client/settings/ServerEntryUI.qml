import QtQuick
import Orvanta

Item {
    implicitWidth: 760
    implicitHeight: 140 + Look.depth
    ButtonArea {
        id: entry
        objectName: "Button"
        width: parent.width
        height: 140
        Block {
            anchors.fill: parent
            color: Look.field
            pressed: entry.pressed
            Label { objectName: "Title"; x: Look.gap; y: 14; height: 60; text: "Orvanta"; font.weight: Look.heavy }
            Label { objectName: "Region"; x: Look.gap; y: 74; height: 50; color: Look.textFaint; font.pixelSize: Look.small }
            Label { objectName: "Status"; anchors { right: parent.right; rightMargin: Look.gap } height: parent.height; color: Look.textFaint }
        }
    }
}
