import QtQuick
import Orvanta

ScreenFrame {
    id: shop
    takesKeys: true

    LobbyBackground { color: "#7c5cff" }
    LobbyHeader { closeName: "_btnBack"; title: Words.lobby_shop }
    ToggleSet { id: tabs }
    Column {
        x: Look.margin
        y: 200
        spacing: Look.gap
        Repeater {
            model: [{ key: "Recommended", word: "shop_special_offers" }, { key: "LootBox", word: "shop_boxes" },
                    { key: "Skins", word: "shop_skins" }, { key: "Gem", word: "content_gem_name" },
                    { key: "Gold", word: "content_gold_name" }]
            Tab {
                required property var modelData
                property string key: modelData.key
                objectName: "_leftTabToggles"
                width: 300
                group: tabs
                text: Words[modelData.word]
            }
        }
    }
    OddsButton { objectName: "_btnProbLink" }
    ScrollArea {
        objectName: "_scroll"
        horizontal: true
        vertical: false
        x: 380
        y: 168
        width: parent.width - x
        height: 744
        contentWidth: products.width + Look.margin
        contentHeight: height
        ShopSlotUI { id: products; objectName: "_products"; subSlotClass: "ShopBaseSlotUI" }
    }
}
