import QtQuick
import Orvanta

Column {
    id: filter
    property int perLine: 4
    spacing: Look.gap

    Grid {
        columns: filter.perLine
        spacing: 20
        Repeater {
            model: [{ key: "Common", word: "skin_ui_tier_common" }, { key: "Rare", word: "skin_ui_tier_rare" },
                    { key: "Epic", word: "skin_ui_tier_epic" }, { key: "Legendary", word: "skin_ui_tier_legendary" }]
            FilterTab {
                required property var modelData
                objectName: "_tiers"
                property string key: modelData.key
                text: Words[modelData.word]
                on: true
            }
        }
    }
    ScrollArea {
        objectName: "_skinScroll"
        property int slotsPerLine: filter.perLine
        property real contentSpace: 0
        x: -12
        width: filter.width + 24
        height: filter.height - y
    }
}
