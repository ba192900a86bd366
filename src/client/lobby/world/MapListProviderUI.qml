import QtQuick
import Orvanta

// Along two edges of the list: how one races on the left, what else one looks for above.
Item {
    id: provider

    component ModeTab: ToggleArea {
        id: tab
        property string filter
        property string value
        property string text
        default property alias icon: picture.data
        width: 330
        height: 96
        Rectangle { anchors.fill: parent; radius: Look.radius; color: Look.panel; opacity: tab.hovered ? 0.5 : 0.3; visible: !tab.on }
        Block { anchors.fill: parent; color: Look.panel; visible: tab.on }
        Item { id: picture; x: 16; y: 10; width: 68; height: 68 }
        Label {
            x: 98
            width: parent.width - x - 12
            height: parent.height - Look.depth
            text: tab.text
            color: tab.on ? Look.text : Look.textOnColor
            fontSizeMode: Text.HorizontalFit
            font { pixelSize: 32; weight: Look.heavy }
        }
    }
    component FilterTab: ToggleArea {
        id: chip
        property string filter
        property string value
        property string text
        readonly property real corner: height / 2
        width: label.implicitWidth + 64
        height: 76
        Rectangle { anchors.fill: parent; radius: height / 2; color: Look.panel; opacity: chip.on ? 1 : chip.hovered ? 0.5 : 0.3 }
        Label { id: label; anchors.centerIn: parent; text: chip.text; color: chip.on ? Look.text : Look.textOnColor; font { pixelSize: 30; weight: Look.heavy } }
    }

    ToggleSet {
        id: modes
        objectName: "_mapModeGroup"
        x: Look.margin
        y: 176
        width: 330
        height: 640
        Column {
            spacing: 12
            ModeTab { group: modes; text: Words.world_all; objectName: "all"; Picture { anchors.fill: parent; source: Qt.resolvedUrl("../icons/world.svg") } }
            Repeater {
                model: [["Main", Words.mode_main], ["TimeAttack", Words.mode_timeattack], ["Goal", Words.mode_goal], ["CrownChaser", Words.mode_crownchaser], ["FallingSky", Words.mode_fallingsky]]
                ModeTab {
                    group: modes
                    objectName: modelData[0]
                    filter: "mapMode"
                    value: modelData[0]
                    text: modelData[1]
                    Picture { objectName: "_imgModes"; property string key: modelData[0]; anchors.fill: parent }
                }
            }
        }
    }
    ToggleSet {
        id: filters
        objectName: "_mapFilterGroup"
        x: 410
        y: 176
        width: 1000
        height: 76
        Row {
            spacing: 14
            FilterTab { objectName: "all"; group: filters; text: Words.world_all }
            FilterTab { objectName: "favorites"; group: filters; filter: "favorites"; text: Words.world_favorites }
            FilterTab { objectName: "easy"; group: filters; filter: "difficulty"; value: "Easy"; text: Words.difficulty_easy }
            FilterTab { objectName: "normal"; group: filters; filter: "difficulty"; value: "Normal"; text: Words.difficulty_normal }
            FilterTab { objectName: "hard"; group: filters; filter: "difficulty"; value: "Hard"; text: Words.difficulty_hard }
        }
    }
    DropdownBox {
        objectName: "_sortOptionDropdown"
        anchors { right: parent.right; rightMargin: Look.margin }
        y: 168
        width: 340
        options: [Words.world_sort_new, Words.world_sort_likes, Words.world_sort_played, Words.world_sort_name]
    }
    Row {
        anchors { right: parent.right; top: parent.top; margins: Look.margin }
        spacing: 14
        z: 1
        DropdownBox { objectName: "_dropdownCriteria"; width: 250; options: [Words.world_search_map, Words.world_search_creator] }
        TextField { objectName: "_inputFieldKeyword"; width: 520; limit: 32; hint: Words.world_search }
    }
}
