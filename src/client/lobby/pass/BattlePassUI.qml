import QtQuick
import Orvanta

ScreenFrame {
    takesKeys: true

    LobbyBackground { color: "#3b2a9c" }
    BattlePassTrackPageUI { objectName: "_trackPage" }
    BattlePassMissionPageUI { objectName: "_missionPage"; visible: false }
    LobbyHeader { id: header; closeName: "_btnClose" }
    ToggleSet {
        id: pages
        x: Look.margin + Look.touch + Look.margin
        y: Look.margin
        width: 600
        height: Look.touch
        Row {
            spacing: 14
            Tab {
                objectName: "_toggleMap"; property string key: "Track"; group: pages; text: Words.pass_track; on: true
                NewMark { objectName: "_alarms"; property string key: "Track"; anchors { right: parent.right; top: parent.top; margins: -10 } }
            }
            Tab {
                objectName: "_toggleMap"; property string key: "Mission"; group: pages; text: Words.pass_missions
                NewMark { objectName: "_alarms"; property string key: "Mission"; anchors { right: parent.right; top: parent.top; margins: -10 } }
            }
        }
    }
    BattlePassIndicator { objectName: "_indicator"; x: 780; y: 56; width: 380 }
}
