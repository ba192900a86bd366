import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    takesKeys: true

    LobbyBackground {}
    LobbyHeader { closeName: "_btnClose"; title: Words.lobby_stages }
    Row {
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 180 }
        spacing: Look.margin
        Repeater {
            model: ["Prologue", "AstraTech", "Wonderland", "FrenZ"]
            StageThemeButtonUI {
                required property string modelData
                required property int index
                property string targetTheme: modelData
                objectName: "_themeBtns"
                transform: Translate {
                    y: screen.shown ? 0 : 200
                    Behavior on y { NumberAnimation { duration: 260 + 70 * index; easing.type: Easing.OutBack } }
                }
            }
        }
    }
    Rectangle {
        objectName: "_layerAllCollectAnnounce"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Look.margin }
        visible: false
        width: all.width + 2 * Look.margin
        height: 90
        radius: 45
        color: Look.gold
        Label { id: all; anchors.centerIn: parent; text: Words.stage_all_coins; font.weight: Look.heavy }
    }
}
