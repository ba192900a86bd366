import QtQuick
import Orvanta

Item {
    id: slot
    property real rarity: 1
    implicitWidth: 270
    implicitHeight: 350

    Panel {
        anchors { fill: parent; bottomMargin: Look.depth }
        color: Qt.lighter(Look.rarities[slot.rarity - 1], 1.1)
        ContentSlotUI {
            objectName: "_contentSlot"
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 34 }
            width: 190
            height: 190
        }
        Label {
            objectName: "_txtName"
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 14 }
            height: 70
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            fontSizeMode: Text.Fit
            color: Look.textOnColor
            font { pixelSize: 30; weight: Look.heavy }
        }
    }
}
