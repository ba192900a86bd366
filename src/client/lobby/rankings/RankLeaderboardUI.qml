import QtQuick
import Orvanta

ClosablePopup {
    title: Words.leaderboard_title

    Row {
        spacing: Look.margin
        RankLeaderboardViewUI { objectName: "_leaderboardViewUI" }
        Column {
            spacing: 16
            ToggleSet {
                id: tabs
                objectName: "_userTabToggleGroup"
                width: 980
                height: 80
                Row {
                    spacing: 16
                    Tab { objectName: "_userTabToggles"; property string key: "Global"; group: tabs; preferred: true; text: Words.leaderboard_world; implicitHeight: 80 }
                    Tab { objectName: "_userTabToggles"; property string key: "Friends"; group: tabs; text: Words.leaderboard_friends; implicitHeight: 80 }
                }
            }
            ScrollArea {
                objectName: "_rankLeaderboardSlotListUI"
                property real contentSpace: 12
                width: 980
                height: 528
            }
            RankLeaderboardSlotUI { objectName: "_userSlotUI"; width: 980; height: 96 }
        }
    }
}
