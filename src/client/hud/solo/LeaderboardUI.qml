import QtQuick
import Orvanta

// Beside the runner on his podium.
ScreenFrame {
    id: screen
    takesKeys: true

    Panel {
        transform: Translate {
            x: screen.shown ? 0 : 400
            Behavior on x { NumberAnimation { duration: 2 * Look.screen; easing.type: Easing.OutBack } }
        }
        anchors { right: parent.right; rightMargin: Look.margin; verticalCenter: parent.verticalCenter }
        width: column.width + 2 * Look.margin
        height: column.height + 2 * Look.margin
        Column {
            id: column
            x: Look.margin
            y: Look.margin
            spacing: 8
            Label { objectName: "_textMapName"; height: 70; font { pixelSize: Look.title; weight: Look.heavy } }
            Repeater {
                model: 10
                LeaderboardSlotUI { objectName: "_slots" }
            }
            LeaderboardSlotUI { objectName: "_playerSlot"; visible: false }
            Item { width: 1; height: 8 }
            Row {
                spacing: Look.gap
                PushButton { objectName: "_btnLobby"; text: Words.stage_leave; width: 260; height: 110 }
                PushButton { objectName: "_btnRetry"; text: Words.stage_again; color: Look.primary; preferred: true; width: 476; height: 110 }
            }
        }
    }
    MapVoteUI { objectName: "_mapVoteUI"; anchors { left: parent.left; bottom: parent.bottom; margins: 2 * Look.margin } }
}
