import QtQuick
import Orvanta

// The filters beside a list of maps: the modes on the left, all others above.
Item {
    property alias group: filters
    default property alias tabs: row.data

    component ModeTab: ToggleArea {
        id: tab
        property string value
        readonly property string filter: value ? "mapMode" : ""
        property string text
        default property alias icon: picture.data
        objectName: value
        width: 330
        height: 96
        Rectangle { anchors.fill: parent; radius: Look.radius; color: Qt.alpha(Look.ink, tab.hovered ? 0.6 : 0.4); visible: !tab.on }
        Block { anchors.fill: parent; color: Look.panel; visible: tab.on }
        Item {
            id: picture
            x: 16
            y: 10
            width: 68
            height: 68
            Picture { objectName: tab.value ? "_imgModes" : ""; property string key: tab.value; anchors.fill: parent }
        }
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
            ModeTab { group: modes; text: Words.mode_main; value: "Main" }
            ModeTab { group: modes; text: Words.mode_timeattack; value: "TimeAttack" }
            ModeTab { group: modes; text: Words.mode_goal; value: "Goal" }
            ModeTab { group: modes; text: Words.mode_crownchaser; value: "CrownChaser" }
            ModeTab { group: modes; text: Words.mode_fallingsky; value: "FallingSky" }
        }
    }
    ToggleSet {
        id: filters
        objectName: "_mapFilterGroup"
        x: 410
        y: 176
        width: 1000
        height: 76
        Row { id: row; spacing: 14 }
    }
    DropdownBox {
        objectName: "_sortOptionDropdown"
        anchors { right: parent.right; rightMargin: Look.margin }
        y: 168
        width: 340
        options: [Words.world_sort_new, Words.world_sort_likes, Words.world_sort_played, Words.world_sort_name]
    }
}
