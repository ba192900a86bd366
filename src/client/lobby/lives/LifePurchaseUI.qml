import QtQuick
import Orvanta

ClosablePopup {
    closeName: "_closeButton"
    title: Words.lives_title

    Row {
        spacing: 2 * Look.margin
        leftPadding: Look.margin
        rightPadding: Look.margin
        LifePurchaseSlotUI { objectName: "_purchaseSlot" }
        LifePurchaseAdSlotUI { objectName: "_adSlot" }
    }
    NextLifeUI { objectName: "_nextLife"; anchors.horizontalCenter: parent.horizontalCenter }
}
