import QtQuick
import Orvanta

PopupFrame {
    id: popup
    title: Words.lives_title

    Row {
        spacing: 2 * Look.margin
        leftPadding: Look.margin
        rightPadding: Look.margin
        LifePurchaseSlotUI { objectName: "_purchaseSlot" }
        LifePurchaseAdSlotUI { objectName: "_adSlot" }
    }
    RoundButton {
        parent: popup.panel
        objectName: "_closeButton"
        anchors { right: parent.right; top: parent.top; margins: Look.margin / 2 }
        icon: Qt.resolvedUrl("../../hud/icons/cross.svg")
        color: Look.field
    }
}
