import QtQuick
import Orvanta

Item {
    width: 76
    height: 96
    ButtonArea {
        objectName: "_slotBtn"
        anchors.fill: parent
        LoadingPowerUpSlotUI { objectName: "_powerUpSlotUI"; scale: parent.pressed ? 1.25 : 1.32; transformOrigin: Item.TopLeft }
    }
}
