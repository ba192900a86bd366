import QtQuick
import Orvanta

Item {
    id: slot
    property real rarity: 1
    implicitWidth: 230
    implicitHeight: 310

    Panel {
        anchors { fill: parent; bottomMargin: Look.depth }
        color: Qt.lighter(Look.rarities[slot.rarity - 1], 1.1)
        ContentSlotUI {
            objectName: "_contentSlot"
            isAmongOthers: true
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 26 }
            width: 160
            height: 160
        }
        Label {
            objectName: "_txtName"
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 14 }
            height: 70
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            fontSizeMode: Text.Fit
            color: Look.textOnColor
            font { pixelSize: 28; weight: Look.heavy }
        }
    }
}
