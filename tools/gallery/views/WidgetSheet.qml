import QtQuick
import Orvanta

// Every widget in each of its states.
ScreenFrame {
    id: sheet
    animated: false

    Rectangle { anchors.fill: parent; color: "#9cc9e8" }
    Panel { x: 40; y: 40; width: 1840; height: 1000 }

    Column {
        x: 100; y: 80
        spacing: Look.gap
        Label { text: "Orvanta 가나다 1,234"; font.pixelSize: Look.title; font.weight: Look.heavy }
        Row {
            spacing: Look.gap
            PushButton { text: Words.lobbyui_play_button; color: Look.primary }
            PushButton { text: Words.equip_button }
            PushButton { text: Words.equip_button_locked; interactable: false }
            PushButton { text: Words.ingame_setting_quitgame; color: Look.bad }
            RoundButton {}
        }
        Row {
            spacing: Look.gap
            Switch { on: true }
            Switch {}
            Switch { on: true; interactable: false }
        }
        ToggleSet { id: tabs }
        Row {
            spacing: 8
            Tab { text: Words.mode_main; group: tabs }
            Tab { text: Words.mode_timeattack; group: tabs; on: true }
            Tab { text: Words.mode_crownchaser; group: tabs }
        }
        Row {
            spacing: Look.gap
            SlideBar { value: 0.3 }
            SlideBar { value: 1 }
            SlideBar { value: 0.5; interactable: false }
        }
        Row {
            spacing: Look.gap
            TextField { hint: Words.hero_zuziru_nickname }
            TextField { text: Words.hero_zuziru_name }
        }
        DropdownBox { options: [Words.publish_status_created, Words.publish_status_published] }
    }
    ScrollArea {
        id: scroll
        x: 1340; y: 720; width: 480; height: 280
        contentWidth: width
        contentHeight: list.height
        offset: Qt.point(0, 60)
        Column {
            id: list
            spacing: 12
            Repeater {
                model: 12
                Panel {
                    required property int index
                    width: scroll.width; height: 90
                    color: Look.field
                    Label { x: Look.gap; height: parent.height; text: "Row " + parent.index }
                }
            }
        }
    }
}
