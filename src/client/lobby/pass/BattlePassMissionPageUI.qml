import QtQuick
import Orvanta

Item {
    anchors.fill: parent

    Column {
        x: Look.margin
        y: 196
        spacing: 20
        BattlePassWeeklyPointsIndicator { objectName: "_weeklyPointsIndicator" }
        BattlePassStockIndicator { objectName: "_stockIndicator" }
        Column {
            Label { text: Words.battle_pass_ui_mission_remaining_time_header; color: Look.textOnColor; font.pixelSize: Look.small }
            Label { objectName: "_txtRemainingRefreshTime"; color: Look.textOnColor; font { pixelSize: 44; weight: Look.heavy } }
        }
    }
    Column {
        anchors { right: parent.right; rightMargin: Look.margin }
        y: 146
        spacing: 6
        component Heading: Label { height: 44; color: Look.textOnColor; font.weight: Look.heavy }
        component Missions: Row {
            spacing: 20
            Repeater {
                model: 5
                BattlePassMissionSlotUI { objectName: "_missionSlots" }
            }
        }
        Heading { text: Words.battle_pass_ui_mission_type_normal }
        Missions {}
        Heading { text: Words.battle_pass_ui_mission_type_pass }
        Missions {}
    }
}
