import QtQuick
import Orvanta

Item {
    id: page
    // Set by the C++ class.
    property real grade: 1  // the grade of the main tier, from 1
    property real subTierCount: 1

    Rectangle { y: Look.depth; width: parent.width; height: parent.height; radius: 2 * Look.radius; color: Look.shadow }
    Rectangle { anchors.fill: parent; radius: 2 * Look.radius; color: Look.tiers[page.grade - 1] }

    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        y: page.subTierCount > 1 ? 30 : (page.height - height) / 2
        scale: page.subTierCount > 1 ? 1 : 1.3
        spacing: Look.margin
        Picture { id: emblem; objectName: "_imgTierIcon"; width: 340; height: 340 }
        Column {
            anchors.verticalCenter: parent.verticalCenter
            BigLabel { objectName: "_txtTierName"; size: 110 }
            BigLabel { objectName: "_txtTrophies"; size: 56; visible: text !== "" }
        }
    }
    Column {
        objectName: "_subTierList"
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 50 }
        spacing: Look.gap
        width: page.width - 120
        Row {
            spacing: Look.gap
            Repeater {
                model: 5
                MMRSubTierSlotUI {
                    objectName: "_subTierSlots"
                    width: (page.width - 120 + Look.gap) / page.subTierCount - Look.gap
                }
            }
        }
        ProgressBar {
            objectName: "_trophyPointsProgressBar"
            width: parent.width
            track: "#50000000"
            color: Look.panel
        }
    }
    NumberAnimation { objectName: "Appear"; target: emblem; property: "scale"; from: 0.7; to: 1; duration: 300; easing.type: Easing.OutBack }
}
