import QtQuick
import Orvanta

// The 3D room fills the window. The panels can be moved aside.
ScreenFrame {
    id: room
    takesKeys: true

    LobbyHeader { closeName: "_btnBackButton"; title: Words.room_title }
    RoundButton { objectName: "_btnRoomUpgrade"; x: Look.margin; y: 2 * Look.margin + Look.touch; icon: Qt.resolvedUrl("icons/upgrade.svg"); color: Look.good }
    Row {  // the runners who live in the room
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: side.on ? 28 : -height }
        spacing: 16
        Behavior on anchors.bottomMargin { NumberAnimation { duration: Look.screen; easing.type: Easing.OutCubic } }
        Repeater {
            model: 5
            RoomActiveRunnerSlotUI { objectName: "_runnerSlots"; preferred: true }
        }
    }
    Panel {
        id: panel
        x: parent.width - (side.on ? width + Look.margin : 0)
        y: 170
        width: 460
        height: facts.height + 48
        Behavior on x { NumberAnimation { duration: Look.screen; easing.type: Easing.OutCubic } }
        Column {
            id: facts
            x: 24
            y: 24
            width: parent.width - 48
            spacing: 16
            Row {
                spacing: 12
                Picture { width: 72; height: 72; source: Qt.resolvedUrl("icons/cosy.svg") }
                Column {
                    Label { text: Words.room_performance; height: 28; color: Look.textFaint; font.pixelSize: Look.small }
                    Label { objectName: "_textTotalPerformance"; height: 50; color: Look.good; font { pixelSize: 46; weight: Look.heavy } }
                }
            }
            Item {
                width: parent.width
                height: 138
                ScrollArea {
                    objectName: "_activeSetOptionList"
                    property real contentSpace: 10
                    anchors.fill: parent
                }
                Label {
                    objectName: "_objEmpty"
                    width: parent.width
                    text: Words.room_empty
                    wrapMode: Text.Wrap
                    color: Look.textFaint
                }
            }
            PushButton { objectName: "_btnSets"; width: parent.width; text: Words.room_sets }
            RoomSponsorshipButton { objectName: "_btnRoomSponsorship"; width: parent.width }
        }
    }
    ToggleArea {
        id: side
        objectName: "_toggleActivePanel"
        anchors { right: panel.left; rightMargin: -12; top: panel.top; topMargin: 24 }
        z: -1
        width: 108
        height: 96
        on: true
        Block {
            anchors.fill: parent
            pressed: side.pressed
            Label { anchors { centerIn: parent; horizontalCenterOffset: -6 } text: side.on ? "›" : "‹"; color: Look.textOnColor; font { pixelSize: 60; weight: Look.heavy } }
        }
    }
}
