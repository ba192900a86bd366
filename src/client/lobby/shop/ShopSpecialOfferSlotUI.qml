import QtQuick
import Orvanta

// The offer's first content is shown larger than the others.
ShopSubSlotUI {
    width: 560
    height: 2 * 306 + Look.gap
    tint: "#d93a6c"
    showsIcon: false
    ShopSpecialOfferSubSlotUI {
        objectName: "_subSlots"
        anchors.horizontalCenter: parent.horizontalCenter
        y: 24
        size: 220
    }
    Row {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 6 }
        spacing: 6
        Repeater {
            model: 3
            ShopSpecialOfferSubSlotUI { objectName: "_subSlots" }
        }
    }
}
