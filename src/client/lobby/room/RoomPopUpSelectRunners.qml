import QtQuick
import Orvanta

ClosablePopup {
    title: Words.room_runners

    Row {
        spacing: Look.margin
        ScrollArea {
            objectName: "_runnerSlotList"
            property int slotsPerLine: 3
            property real contentSpace: 0
            width: 480
            height: 500
        }
        Column {  // the runner who was picked from the list
            width: 640
            spacing: 16
            Row {
                spacing: Look.gap
                Rectangle {
                    width: 190
                    height: 190
                    radius: Look.radius
                    color: Look.field
                    Picture { objectName: "_iconPortraitSelected"; anchors { fill: parent; margins: 10 } }
                }
                Column {
                    Label { objectName: "_textHeroName"; height: 64; font { pixelSize: 46; weight: Look.heavy } }
                    Row {
                        height: 56
                        spacing: 12
                        Picture { objectName: "_iconFactionSelected"; width: 48; height: 48 }
                        Label { objectName: "_textFactionName"; height: 48; color: Look.textFaint }
                    }
                    Label { objectName: "_textPerformance"; height: 60; color: Look.good; font { pixelSize: 42; weight: Look.heavy } }
                }
            }
            ScrollArea {
                objectName: "_selectedSetOptionList"
                property real contentSpace: 10
                width: parent.width
                height: 212
            }
            PushButton { objectName: "_btnSetOptionList"; text: Words.room_sets }
        }
    }
    Label { text: Words.room_runners_hint; color: Look.textFaint; font.pixelSize: Look.small }
    Row {
        spacing: 16
        Repeater {
            model: 5
            RoomActiveRunnerSlotUI { objectName: "_selectedRunnerSlots" }
        }
        Column {
            leftPadding: 10
            spacing: 2
            Label { text: Words.room_performance; color: Look.textFaint; font.pixelSize: Look.small }
            Label { objectName: "_textTotalPerformance"; height: 60; color: Look.good; font { pixelSize: 52; weight: Look.heavy } }
        }
    }
    Row {
        anchors.right: parent.right
        spacing: Look.gap
        PushButton { objectName: "_btnAutoSelect"; text: Words.room_auto_select }
        PushButton { objectName: "_btnConfirm"; text: Words.room_confirm; color: Look.primary }
    }
}
