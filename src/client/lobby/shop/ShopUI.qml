import QtQuick
import Orvanta

ScreenFrame {
    id: shop
    takesKeys: true

    readonly property var categories: [
        { key: "TodayItem", word: "shop_today" },
        { key: "SpecialOffer", word: "shop_special_offers" },
        { key: "RunnerAndItem", word: "shop_runners", heading: "shop_runners_and_items" },
        { key: "RunnerSkin", word: "shop_skins" },
        { key: "LootBox", word: "shop_boxes" },
        { key: "BoxTicket", word: "shop_tickets" },
        { key: "Currency", word: "shop_currency" },
    ]

    // The section whose tab is highlighted: the one that was selected last if it is visible, else the one at
    // the left edge.
    readonly property string current: {
        const tolerance = 200
        let leftmost = ""
        for (let i = 0; i < sections.children.length; ++i) {
            const section = sections.children[i]
            const leftEdge = sections.x + section.x - scroll.offset.x
            if (!section.visible || !section.key || leftEdge > scroll.width - tolerance) continue
            if (section.chosen && leftEdge > -tolerance) return section.key
            if (leftEdge < tolerance) leftmost = section.key
        }
        return leftmost
    }

    LobbyBackground { color: "#7c5cff" }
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
        contentWidth: sections.x + sections.width
        contentHeight: height
        ButtonArea {
            id: lockerRoom
            objectName: "_btnLockerRoom"
            x: Look.margin
            y: 72
            width: 300
            height: 2 * 306 + Look.gap
            transform: slide
            Block {
                anchors.fill: parent
                color: lockerRoom.hovered ? Qt.lighter(Look.secondary, 1.08) : Look.secondary
                pressed: lockerRoom.pressed
                Picture { objectName: "_lockerRoomImage"; anchors { fill: parent; margins: 16; bottomMargin: 130 } }
                Label {
                    anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 44 }
                    text: Words.locker_room
                    color: Look.textOnColor
                    font { pixelSize: 44; weight: Look.heavy }
                }
            }
        }
        Row {
            id: sections
            objectName: "_sections"
            x: lockerRoom.x + lockerRoom.width + 64 - Look.margin
            leftPadding: Look.margin
            rightPadding: Look.margin
            spacing: 64
            transform: Translate { id: slide }
            Repeater {
                model: shop.categories
                ShopSlotUI {
                    required property var modelData
                    objectName: "_slots"
                    property string key: modelData.key
                    title: Words[modelData.heading ?? modelData.word]
                    subSlotClass: modelData.key === "SpecialOffer" ? "ShopSpecialOfferSlotUI" : "ShopSubSlotUI"
                }
            }
        }
    }
    NumberAnimation { objectName: "Arrive"; target: slide; property: "x"; from: 200; to: 0; duration: 260; easing.type: Easing.OutBack }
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
                text: Words[modelData.word]
                color: shop.current === key ? Look.primary : Look.secondary
                implicitWidth: 232
                NewMark {
                    objectName: tab.key === "TodayItem" ? "_freeMark" : ""
                    visible: false
                    anchors { right: parent.right; top: parent.top; margins: -10 }
                }
            }
        }
    }
    OddsButton { objectName: "_btnOdds" }
}
