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
                model: [{ key: "Featured", text: Words.publish_status_featured }, { key: "New", text: Words.world_sort_new },
                        { key: "Official", text: Words.world_official }, { key: "MyLevels", text: Words.world_my_maps }]
                Tab {
                    required property var modelData
                    property string key: modelData.key
                    objectName: "_toggles"
                    width: 330
                    group: tabs
                    text: modelData.text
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
