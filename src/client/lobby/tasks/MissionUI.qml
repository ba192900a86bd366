import QtQuick
import Orvanta

Column {
    spacing: 12
    WeeklyMissionListUI { objectName: "_weeklyMissionList" }
    DailyMissionListUI { objectName: "_dailyMissionList" }
}
