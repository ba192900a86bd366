import QtQuick
import Orvanta

ScreenFrame {
    component KindTab: ToggleArea {
        id: tab
        property string key
        property string text
        objectName: "_tabs"
        width: 188
        height: 56
        group: kinds
        Rectangle { anchors.fill: parent; radius: 14; color: tab.on ? Look.secondary : Look.field }
        Label {
            anchors { fill: parent; margins: 6 }
            horizontalAlignment: Text.AlignHCenter
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 14
            text: tab.text
            color: tab.on ? Look.textOnColor : Look.text
            font { pixelSize: Look.small; weight: Look.heavy }
        }
    }

    Panel {
        objectName: "_panel"
        anchors { top: parent.top; bottom: parent.bottom; right: parent.right; margins: Look.gap; topMargin: 150 }
        width: 630
        Column {
            id: settings
            x: Look.gap
            y: Look.gap
            width: parent.width - 2 * Look.gap
            spacing: 12
            ToggleSet {
                id: kinds
                width: parent.width
                height: tabs.height
                Grid {
                    id: tabs
                    columns: 3
                    spacing: 9
                    KindTab { key: "Items"; text: Words.test_room_items; on: true }
                    KindTab { key: "Runners"; text: Words.test_room_runners }
                    KindTab { key: "Dummies"; text: Words.test_room_dummies }
                    KindTab { key: "Objects"; text: Words.test_room_objects }
                    KindTab { key: "Effects"; text: Words.test_room_effects }
                    KindTab { key: "Maps"; text: Words.test_room_maps }
                }
            }
            Item {
                width: parent.width
                height: 48
                Label { objectName: "_txtLevel"; height: parent.height; font.pixelSize: Look.small }
                SlideBar { objectName: "_level"; anchors.right: parent.right; width: 300; height: 48; from: 1; to: 20; value: 1; whole: true }
            }
            Item {
                width: parent.width
                height: 48
                Switch { objectName: "_usesItemRepeatedly"; width: 84; height: 48 }
                Label { objectName: "_txtInterval"; x: 100; height: parent.height; font.pixelSize: Look.small }
                SlideBar { objectName: "_interval"; anchors.right: parent.right; width: 200; height: 48; from: 0.5; to: 10; value: 3 }
            }
            Item {
                width: parent.width
                height: 48
                Switch { objectName: "_checkpoints"; width: 84; height: 48 }
                Label { x: 100; height: parent.height; text: Words.test_room_checkpoints; font.pixelSize: Look.small }
                Switch { objectName: "_wireBoost"; x: 330; width: 84; height: 48 }
                Label { x: 430; height: parent.height; text: Words.test_room_wire_boost; font.pixelSize: Look.small }
            }
            Item {
                width: parent.width
                height: 48
                Switch { objectName: "_runnerMarkers"; width: 84; height: 48 }
                Label { x: 100; height: parent.height; text: Words.test_room_runner_markers; font.pixelSize: Look.small }
                Switch { objectName: "_spawnPoints"; x: 330; width: 84; height: 48 }
                Label { x: 430; height: parent.height; text: Words.test_room_spawn_points; font.pixelSize: Look.small }
            }
        }
        ScrollArea {
            objectName: "_list"
            property real contentSpace: 8
            property int slotsPerLine: 2
            anchors { left: parent.left; right: parent.right; top: settings.bottom; bottom: buttons.top; margins: Look.gap }
        }
        Row {
            id: buttons
            x: Look.gap
            anchors { bottom: parent.bottom; bottomMargin: Look.gap }
            spacing: 12
            PushButton { objectName: "_btnRemoveDummies"; height: 72; width: 285; text: Words.test_room_alone }
            PushButton { objectName: "_btnReload"; height: 72; width: 285; text: Words.test_room_reload }
        }
    }
}
