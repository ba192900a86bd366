import QtQuick
import Orvanta

Item {
    anchors.fill: parent

    Row {
        id: top
        x: Look.margin
        y: 170
        spacing: Look.gap
        BattlePassWeeklyPointsIndicator { objectName: "_weeklyPointsIndicator" }
        BattlePassStockIndicator { objectName: "_stockIndicator" }
    }
    Label { objectName: "_txtRemainingRefreshTime"; anchors { right: parent.right; rightMargin: Look.margin } y: 320; color: Look.textOnColor }
}
