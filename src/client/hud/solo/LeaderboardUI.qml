import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    takesKeys: true
    keysPause: Look.readingTime

    ResultPanel {
        open: screen.shown
        spacing: 8
        Row {
            spacing: Look.gap
            Label { objectName: "_textMapName"; height: 60; font { pixelSize: Look.title; weight: Look.heavy } }
            Label { objectName: "_textMapCreatorName"; height: 60; color: Look.textFaint }
        }
        Repeater {
            model: 10
            LeaderboardSlotUI { objectName: "_slots" }
        }
        LeaderboardSlotUI { objectName: "_playerSlot"; visible: false }
        Item { width: 1; height: 8 }
        Row {
            spacing: Look.gap
            PushButton { objectName: "_btnLobby"; text: Words.stage_leave; width: 260; height: 100 }
            PushButton { objectName: "_btnRetry"; text: Words.stage_again; color: Look.primary; preferred: true; width: next.visible ? 226 : 476; height: 100; LifeCost {} }
            PushButton { id: next; objectName: "_btnNextRandom"; text: Words.btn_next; width: 226; height: 100 }
        }
    }
    PuzzleLivesUI { objectName: "_puzzleLives"; anchors { left: parent.left; bottom: parent.bottom; margins: 2 * Look.margin } }
    MapVoteUI { objectName: "_mapVoteUI"; anchors { left: parent.left; top: parent.top; margins: 2 * Look.margin } }
}
