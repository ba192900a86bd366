import QtQuick
import Orvanta

Item {
    id: week
    property int limit: 100
    property real points: 0
    property real shownPoints: points
    property bool claimable: false
    property bool claimed: false
    implicitWidth: 1000
    implicitHeight: 130

    Behavior on shownPoints { NumberAnimation { duration: 900; easing.type: Easing.OutCubic } }

    Rectangle { anchors.fill: parent; radius: Look.radius; color: Look.panel }
    Label { objectName: "_txtProgress"; x: 28; y: 14; height: 44; font.weight: Look.heavy }
    Label { objectName: "_txtRemainingTime"; anchors { right: button.left; rightMargin: 28 } y: 14; height: 44; color: Look.textFaint; font.pixelSize: Look.small }
    Row {
        id: segments
        readonly property int count: 10
        x: 28
        y: 68
        spacing: 8
        Repeater {
            model: segments.count
            Rectangle {
                id: segment
                required property int index
                readonly property real fill: week.limit > 0 ? Math.max(0, Math.min(1, week.shownPoints * segments.count / week.limit - index)) : 0
                width: (button.x - 2 * 28 - 9 * 8) / segments.count
                height: 34
                radius: 12
                color: Look.field
                Rectangle { width: parent.width * segment.fill; height: parent.height; radius: 12; visible: segment.fill > 0; color: Look.gold }
            }
        }
    }
    ButtonArea {
        id: button
        objectName: "_btnClaimWeeklyRewards"
        anchors { right: parent.right; verticalCenter: parent.verticalCenter; rightMargin: 16 }
        width: 110
        height: 104
        Rectangle {
            anchors { fill: parent; margins: -6 }
            radius: Look.radius
            color: Look.gold
            visible: week.claimable
            SequentialAnimation on opacity {
                running: week.claimable && week.visible
                loops: Animation.Infinite
                NumberAnimation { from: 1; to: 0.3; duration: 700; easing.type: Easing.InOutSine }
                NumberAnimation { from: 0.3; to: 1; duration: 700; easing.type: Easing.InOutSine }
            }
        }
        Block {
            anchors.fill: parent
            color: week.claimable ? Look.primary : Look.field
            pressed: button.pressed
            depth: week.claimable ? Look.depth : 0
            Picture { objectName: "_imgButtonBox"; anchors.centerIn: parent; width: 84; height: 84; opacity: week.claimed ? 0.35 : 1 }
            Picture { anchors.centerIn: parent; width: 60; height: 60; visible: week.claimed; source: Qt.resolvedUrl("../tasks/done.svg") }
        }
    }
    CurrencyAcquireEffectUI { objectName: "_acquireEffectUI"; x: 60; y: 84 }
}
