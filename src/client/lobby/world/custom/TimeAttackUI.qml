import QtQuick
import Orvanta

MapBrowser {
    title: Words.mode_timeattack
    maps { card: "TimeAttackSlot"; margin: Look.margin }
    search: DropdownBox { objectName: "_dropdownSearchType"; width: 250; options: [Words.world_search_map, Words.world_search_creator] }
}
