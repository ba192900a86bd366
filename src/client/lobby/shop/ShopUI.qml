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

    LobbyBackground { color: "#ff8a3d" }
    LobbyHeader { closeName: "_btnClose"; title: Words.lobby_shop }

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
                implicitWidth: 230
                NewMark {
                    objectName: tab.key === "TodayItem" ? "_freeMark" : ""
                    visible: false
                    anchors { right: parent.right; top: parent.top; margins: -10 }
                }
            }
        }
    }
}
