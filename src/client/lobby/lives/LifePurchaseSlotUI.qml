import QtQuick
import Orvanta

Column {
    spacing: Look.gap
    ContentSlotUI { objectName: "_reward"; width: 220; height: 220; anchors.horizontalCenter: parent.horizontalCenter }
    ButtonArea {
        id: buy
        objectName: "_purchaseButton"
        preferred: true
        width: 360
        height: 110
        opacity: interactable ? 1 : 0.4
        Block {
            anchors.fill: parent
            color: Look.primary
            pressed: buy.pressed
            Row {
                anchors.centerIn: parent
                spacing: 14
                Picture { objectName: "_currencyIcon"; width: 60; height: 60 }
                Label { objectName: "_priceText"; height: 60; color: Look.textOnColor; font { pixelSize: Look.title; weight: Look.heavy } }
            }
        }
    }
}
