import QtQuick
import Orvanta

// A line above the rewards connects all steps. Each step draws the part from the middle of the previous step
// to its own.
Item {
    id: step
    property bool reached: false
    property bool first: false
    property bool repeatable: false
    property bool highlighted: false
    readonly property real space: 12  // between steps
    implicitWidth: 190
    implicitHeight: 792

    Rectangle {
        visible: !step.first
        x: -step.space - width / 2 + badge.width / 2
        y: 30
        width: step.width
        height: 20
        color: step.reached ? Look.gold : Qt.alpha(Look.ink, 0.5)
    }
    Rectangle {
        id: badge
        anchors.horizontalCenter: parent.horizontalCenter
        width: step.repeatable ? 120 : 80
        height: 80
        radius: 40
        color: step.reached ? Look.gold : step.highlighted ? Look.dust : "#8f8ab0"
        border { color: Look.panel; width: 6 }
        Label {
            objectName: "_txtStep"
            anchors.centerIn: parent
            color: step.reached || step.highlighted ? Look.text : Look.textOnColor
            font { pixelSize: 38; weight: Look.heavy }
        }
    }
    Rectangle {  // a golden frame
        visible: step.highlighted || step.repeatable
        z: -1
        anchors { fill: parent; leftMargin: -6; rightMargin: -6; topMargin: 60; bottomMargin: 100 }
        radius: Look.radius + 6
        color: Look.gold
    }
    Column {
        y: 96
        spacing: 10
        BattlePassRewardSlotUI { objectName: "_rewardSlotMap"; property string key: "Normal" }
        BattlePassRewardSlotUI { objectName: "_rewardSlotMap"; property string key: "VIP" }
        BattlePassRewardSlotUI { objectName: "_rewardSlotMap"; property string key: "VVIP" }
    }
    BattlePassRewardSlotUI { objectName: "_singleRewardSlot"; y: 96; height: 590 }
    BattlePassSkipPanel { objectName: "_skipPanel"; y: 700 }
}
