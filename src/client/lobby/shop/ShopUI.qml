import QtQuick
import Orvanta

ScreenFrame {
    id: shop
    takesKeys: true

    readonly property var categories: [
        { key: "SpecialOffer", title: Words.shop_special_offers },
        { key: "TodayItem", title: Words.shop_today },
        { key: "RunnerAndItem", title: Words.shop_runners },
        { key: "RunnerSkin", title: Words.shop_skins },
        { key: "LootBox", title: Words.shop_boxes },
        { key: "BoxTicket", title: Words.shop_tickets },
        { key: "Currency", title: Words.shop_currency },
    ]

    // The section at the left edge; at the very end, the last one.
    readonly property string current: {
        const isAtEnd = scroll.offset.x > 0 && scroll.offset.x >= scroll.contentWidth - scroll.width - 1
        let key = ""
        for (let i = 0; i < sections.children.length; ++i) {
            const section = sections.children[i]
            if (section.visible && section.key && (isAtEnd || section.x < scroll.offset.x + 200)) key = section.key
        }
        return key
    }

    LobbyBackground { color: "#ff8a3d" }
    LobbyHeader { id: header; closeName: "_btnClose"; title: Words.lobby_shop }
    Row {
        anchors { left: header.right; leftMargin: 2 * Look.margin; verticalCenter: header.verticalCenter }
        spacing: Look.margin
        MoneyUI { objectName: "_moneyUis"; currencyType: "SuperCoin" }
        MoneyUI { objectName: "_moneyUis"; currencyType: "RunnerMaterial" }
    }

    ScrollArea {
        id: scroll
        objectName: "_scroll"
        horizontal: true
        vertical: false
        y: 168
        width: parent.width
        height: 744
        contentWidth: sections.width
        contentHeight: height
        Row {
            id: sections
            leftPadding: Look.margin
            rightPadding: Look.margin
            spacing: 64
            Repeater {
                model: shop.categories
                ShopSlotUI {
                    required property var modelData
                    objectName: "_slots"
                    property string key: modelData.key
                    title: modelData.title
                    tile: modelData.key === "SpecialOffer" ? "ShopSpecialOfferSlotUI" : "ShopSubSlotUI"
                }
            }
        }
    }
    Row {
        x: Look.margin
        anchors { bottom: parent.bottom; bottomMargin: 28 }
        spacing: 16
        Repeater {
            model: shop.categories
            PushButton {
                id: tab
                required property var modelData
                objectName: "_tabs"
                property string key: modelData.key
                text: modelData.title
                color: shop.current === key ? Look.primary : Look.secondary
                implicitWidth: 236
                NewMark {
                    objectName: tab.key === "TodayItem" ? "_freeMark" : ""
                    visible: false
                    anchors { right: parent.right; top: parent.top; margins: -10 }
                }
            }
        }
    }
}
