import QtQuick
import Orvanta

MapBrowser {
    title: Words.world_maps
    maps.card: "CustomLevelSlotUI"

    ToggleSet {
        id: tabs
        x: Look.margin
        y: 176
        width: 330
        height: 640
        Column {
            spacing: 12
            Repeater {
                model: [{ key: "Featured", word: "publish_status_featured" }, { key: "New", word: "world_sort_new" },
                        { key: "Official", word: "world_official" }, { key: "MyLevels", word: "world_my_maps" }]
                Tab {
                    required property var modelData
                    property string key: modelData.key
                    objectName: "_toggles"
                    width: 330
                    group: tabs
                    text: Words[modelData.word]
                }
            }
        }
    }
    PushButton {
        objectName: "_btnCreateLevel"
        anchors { left: parent.left; bottom: parent.bottom; margins: Look.margin }
        width: 330
        height: 120
        text: Words.world_create
        color: Look.primary
    }
}
