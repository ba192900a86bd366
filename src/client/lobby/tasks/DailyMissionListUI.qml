import QtQuick
import Orvanta

Item {
    id: today
    // The state of the reward for completing all missions.
    property bool claimable: false
    property bool claimed: false
    width: 1720
    height: 44 + 14 + 400

    Label { height: 44; text: Words.mission_today; font.weight: Look.heavy }
    Label { objectName: "_txtResetTime"; anchors.right: parent.right; height: 44; color: Look.textFaint }

    Row {
        y: 58
        height: 400
        spacing: 16
        DailyMissionSlotUI { objectName: "_missionSlotList"; height: parent.height }
        DailyMissionSlotUI { objectName: "_missionSlotList"; height: parent.height }
        DailyMissionSlotUI { objectName: "_missionSlotList"; height: parent.height }
        DailyMissionSlotUI { objectName: "_missionSlotList"; height: parent.height }
        DailyMissionSlotUI { objectName: "_missionSlotList"; height: parent.height }
        Item {
            width: 270
            height: parent.height
            Glow { shown: today.claimable }
            ButtonArea {
                id: take
                objectName: "_btnReward"
                anchors.fill: parent
                Block {
                    anchors.fill: parent
                    color: today.claimable ? Look.primary : Look.rarities[2]
                    pressed: take.pressed
                    depth: today.claimable ? Look.depth : 0
                    Label {
                        anchors.horizontalCenter: parent.horizontalCenter
                        y: 24
                        width: parent.width - 28
                        height: 80
                        horizontalAlignment: Text.AlignHCenter
                        wrapMode: Text.WordWrap
                        text: Words.mission_all_clear
                        color: Look.textOnColor
                        font { pixelSize: 32; weight: Look.heavy }
                    }
                    Picture {
                        objectName: "_rewardImage"
                        anchors.horizontalCenter: parent.horizontalCenter
                        y: 118
                        width: 180
                        height: 180
                        opacity: today.claimed ? 0.35 : 1
                    }
                    Picture {
                        anchors.horizontalCenter: parent.horizontalCenter
                        y: 154
                        width: 110
                        height: 110
                        visible: today.claimed
                        source: Qt.resolvedUrl("done.svg")
                    }
                    Label {
                        objectName: "_txtDoneCount"
                        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 20 }
                        opacity: today.claimable ? 0 : 1
                        color: Look.textOnColor
                        font { pixelSize: 44; weight: Look.heavy }
                    }
                    Label {
                        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 20 }
                        text: Words.attendance_get
                        visible: today.claimable
                        color: Look.textOnColor
                        font { pixelSize: 44; weight: Look.heavy }
                    }
                }
            }
        }
    }
}
