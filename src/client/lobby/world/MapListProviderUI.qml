import QtQuick
import Orvanta

Item {
    MapFilters {
        id: filters
        anchors.fill: parent
        FilterTab { objectName: "all"; group: filters.group; text: Words.world_all }
        FilterTab { objectName: "favorites"; group: filters.group; filter: "favorites"; text: Words.world_favorites }
        FilterTab { objectName: "official"; group: filters.group; filter: "official"; text: Words.world_official }
        FilterTab { objectName: "easy"; group: filters.group; filter: "difficulty"; value: "Easy"; text: Words.difficulty_easy }
        FilterTab { objectName: "normal"; group: filters.group; filter: "difficulty"; value: "Normal"; text: Words.difficulty_normal }
        FilterTab { objectName: "hard"; group: filters.group; filter: "difficulty"; value: "Hard"; text: Words.difficulty_hard }
    }
    Row {
        anchors { right: parent.right; top: parent.top; margins: Look.margin }
        spacing: 14
        DropdownBox { objectName: "_dropdownCriteria"; width: 250; options: [Words.world_search_map, Words.world_search_creator, Words.world_search_creator_id] }
        TextField { objectName: "_inputFieldKeyword"; width: 520; maxLength: 32; hint: Words.world_search }
    }
}
