import QtQuick
import Orvanta

// The points of the week fill the segments. When all segments are full, the player can claim the reward.
Panel {
    id: week
    property int requiredPoints: 100
    property real points: 0
    property real shownPoints: points
    property bool claimable: false
    property bool claimed: false
    implicitWidth: 350
    implicitHeight: 400

    Behavior on shownPoints { NumberAnimation { duration: 900; easing.type: Easing.OutCubic } }

    Label {
        objectName: "_txtProgress"
        anchors.horizontalCenter: parent.horizontalCenter
        y: 16
        width: parent.width - 40
        height: 76
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.WordWrap
        fontSizeMode: Text.Fit
        minimumPixelSize: 20
        font { pixelSize: 44; weight: Look.heavy }
    }
    ButtonArea {
        id: button
        objectName: "_btnClaimWeeklyRewards"
        anchors.horizontalCenter: parent.horizontalCenter
        y: 104
        width: 180
        height: 160
        Glow { shown: week.claimable }
        Block {
            anchors.fill: parent
            color: week.claimable ? Look.primary : Look.field
            pressed: button.pressed
            depth: week.claimable ? Look.depth : 0
            Picture { objectName: "_imgButtonBox"; anchors.centerIn: parent; width: 128; height: 128; opacity: week.claimed ? 0.35 : 1 }
            Picture { anchors.centerIn: parent; width: 90; height: 90; visible: week.claimed; source: Qt.resolvedUrl("../tasks/done.svg") }
        }
    }
    Row {
        id: segments
        readonly property int count: 10
        x: 24
        y: 288
        spacing: 5
        Repeater {
            model: segments.count
            Rectangle {
                id: segment
                required property int index
                readonly property real fill: Math.max(0, Math.min(1, week.shownPoints * segments.count / Math.max(1, week.requiredPoints) - index))
                width: (week.width - 2 * segments.x - (segments.count - 1) * segments.spacing) / segments.count
                height: 40
                radius: 8
                color: Look.field
                Rectangle { anchors.bottom: parent.bottom; width: parent.width; height: parent.height * segment.fill; radius: 8; color: Look.gold }
            }
        }
    }
    Label {
        objectName: "_txtRemainingTime"
        anchors.horizontalCenter: parent.horizontalCenter
        y: 340
        width: parent.width - 40
        height: 44
        horizontalAlignment: Text.AlignHCenter
        fontSizeMode: Text.Fit
        minimumPixelSize: 18
        color: Look.textFaint
        font.pixelSize: Look.small
    }
    CurrencyAcquireEffectUI { objectName: "_acquireEffectUI"; x: week.width / 2; y: 308 }
}
