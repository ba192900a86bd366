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
            PushButton { text: "Play"; color: Look.primary }
            PushButton { text: "Settings" }
            PushButton { text: "Not yet"; interactable: false }
            PushButton { text: "Delete"; color: Look.bad }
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
            Tab { text: "Friends"; group: tabs }
            Tab { text: "Global"; group: tabs; on: true }
            Tab { text: "Rivals"; group: tabs }
        }
        Row {
            spacing: Look.gap
            SlideBar { value: 0.3 }
            SlideBar { value: 1 }
            SlideBar { value: 0.5; interactable: false }
        }
        Row {
            spacing: Look.gap
            TextField { hint: "Your name" }
            TextField { text: "Zuziru" }
        }
        DropdownBox { options: ["New", "Hot", "Most played"] }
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
