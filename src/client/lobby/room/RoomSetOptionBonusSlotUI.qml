import QtQuick
import Orvanta

Item {
    id: slot
    implicitHeight: 64
    Rectangle { anchors.fill: parent; radius: 18; color: Look.field }
    Row {
        x: 20
        spacing: 12
        opacity: pale.visible ? 0.45 : 1
        Label { objectName: "_textName"; height: slot.height; font { pixelSize: Look.small; weight: Look.heavy } }
        Label { objectName: "_textCount"; height: slot.height; color: Look.textFaint; font.pixelSize: Look.small }
    }
    Label {
        objectName: "_textBonus"
        anchors { right: parent.right; rightMargin: 24 }
        height: parent.height
        color: pale.visible ? Look.textFaint : Look.good
        font { pixelSize: Look.small; weight: Look.heavy }
    }
    Item { id: pale; objectName: "_panelDeactive" }
}
