import QtQuick
import Orvanta

RewardStage {
    property real grade: 1
    title: Words.tier_up
    color: Look.tiers[grade - 1]
    canvas.objectName: "_btnCanvas"

    Picture {
        objectName: "_imgTierIcon"
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 90 }
        width: 320
        height: 320
    }
    Picture {
        objectName: "_imgSubTierIcon"
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 380 }
        width: 140
        height: 140
    }
    BigLabel {
        objectName: "_txtTierName"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 96 }
        size: 72
    }
}
