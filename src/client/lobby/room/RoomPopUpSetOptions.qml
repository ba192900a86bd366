import QtQuick
import Orvanta

ClosablePopup {
    title: Words.room_sets

    Row {
        spacing: Look.margin
        ScrollArea {
            objectName: "_setOptionList"
            property real contentSpace: 10
            width: 560
            height: 480
        }
        Column {
            width: 680
            spacing: Look.gap
            Label { objectName: "_textSetOptionName"; height: 60; font { pixelSize: 46; weight: Look.heavy } }
            Row {
                spacing: 16
                Repeater {
                    model: 4
                    RoomActiveRunnerSlotUI { objectName: "_runnerSlots" }
                }
            }
            Column {
                spacing: 10
                Repeater {
                    model: 3
                    RoomSetOptionBonusSlotUI { objectName: "_bonusSlots"; width: 660 }
                }
            }
        }
    }
}
