import QtQuick
import Orvanta

Item {
    id: filter
    property int perLine: 4

    Grid {
        id: tiers
        columns: filter.perLine
        spacing: 20
        Repeater {
            model: [{ key: "Common", word: "skin_ui_tier_common" }, { key: "Rare", word: "skin_ui_tier_rare" },
                    { key: "Epic", word: "skin_ui_tier_epic" }, { key: "Legendary", word: "skin_ui_tier_legendary" }]
            FilterTab {
                required property var modelData
                objectName: "_tierToggles"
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
        anchors { top: tiers.bottom; topMargin: Look.gap; bottom: parent.bottom; left: parent.left; right: parent.right; leftMargin: -12; rightMargin: -12 }
    }
}
