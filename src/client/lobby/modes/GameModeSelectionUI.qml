import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    takesKeys: true

    LobbyBackground {}
    LobbyHeader { closeName: "_btnBack"; title: Words.mode_choose }
    Row {
        anchors { centerIn: parent; verticalCenterOffset: 65 }
        spacing: Look.gap
        Repeater {
            model: 5
            GameModeSelectionSlotUI {
                required property int index
                objectName: "_slotUis"
                transform: Translate {
                    y: screen.shown ? 0 : 200
                    Behavior on y { NumberAnimation { duration: 260 + 70 * index; easing.type: Easing.OutBack } }
                }
            }
        }
    }
}
