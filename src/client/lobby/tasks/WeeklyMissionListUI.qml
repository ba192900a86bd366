import QtQuick
import Orvanta

Item {
    id: week
    width: 1720
    height: 190

    Label {
        id: title
        height: 44
        text: Words.mission_week
        font.weight: Look.heavy
    }
    Label { objectName: "_txtResetTime"; anchors.right: parent.right; height: 44; color: Look.textFaint }

    Picture { id: icon; objectName: "_icon"; y: 58; width: 92; height: 92 }
    Label {
        objectName: "_txtCompletedCount"
        anchors { left: icon.right; leftMargin: 16; verticalCenter: icon.verticalCenter }
        font { pixelSize: 44; weight: Look.heavy }
    }
    ProgressBar {
        objectName: "_missionPointBar"
        x: 330
        width: parent.width - x - 64
        anchors.verticalCenter: icon.verticalCenter
        height: 52
    }
    // The buttons are on top of the bar and not inside it, because a ProgressBar disables its children.
    Item {
        x: 330
        width: parent.width - x - 64
        anchors.verticalCenter: icon.verticalCenter
        height: 52
        WeeklyMissionRewardSlotUI { objectName: "_rewardsSlotList" }
        WeeklyMissionRewardSlotUI { objectName: "_rewardsSlotList" }
        WeeklyMissionRewardSlotUI { objectName: "_rewardsSlotList" }
    }
    CurrencyAcquireEffectUI {
        objectName: "_acquireEffectUI"
        x: icon.x + icon.width / 2
        y: icon.y + icon.height / 2
        source: icon.source
    }
}
