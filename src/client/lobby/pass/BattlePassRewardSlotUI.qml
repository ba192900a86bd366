import QtQuick
import Orvanta

Item {
    id: reward
    property int tier: 0
    property bool claimable: false
    implicitWidth: 190
    implicitHeight: 190

    Glow { anchors.margins: -8; shown: reward.claimable }
    ButtonArea {
        id: button
        objectName: "_btnClaim"
        anchors.fill: parent
        preferred: reward.claimable
        Block {
            anchors.fill: parent
            color: reward.claimable ? Look.primary : claimed.visible ? Look.field : ["#ffffff", "#e3efff", "#efe5ff"][reward.tier]
            pressed: button.pressed
            depth: reward.claimable ? Look.depth : 0
            Picture {
                objectName: "_imgRewardIcon"
                readonly property real size: Math.min(parent.width * 0.8, parent.height * 0.56)
                anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: -8 }
                width: size
                height: size
                opacity: claimed.visible ? 0.35 : 1
            }
            Label {
                objectName: "_txtRewardAmount"
                anchors { right: parent.right; top: parent.top; rightMargin: 14; topMargin: 6 }
                color: reward.claimable ? Look.textOnColor : Look.text
                // readable in front of the bright button
                style: reward.claimable ? Text.Outline : Text.Normal
                styleColor: Look.ink
                font { pixelSize: 32; weight: Look.heavy }
            }
            Label {
                objectName: "_txtRewardName"
                anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: reward.claimable ? 16 : 8 }
                width: parent.width - 16
                height: 34
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.Fit
                minimumPixelSize: 16
                visible: !tierLocked.visible && !reward.claimable
                color: Look.textFaint
                font { pixelSize: 24; weight: Look.heavy }
            }
            Label {
                id: tierLocked
                objectName: "_txtTierLocked"
                anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 8 }
                height: 34
                color: Look.textFaint
                font { pixelSize: 24; weight: Look.heavy }
            }
            Label {
                anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 16 }
                height: 34
                text: Words.attendance_get
                visible: reward.claimable
                color: Look.textOnColor
                font { pixelSize: 30; weight: Look.heavy }
            }
            Picture {
                objectName: "_layerLocked"
                x: 8
                y: 8
                width: 40
                height: 40
                source: Qt.resolvedUrl("../stages/icons/lock.svg")
            }
            Picture {
                id: claimed
                objectName: "_layerClaimed"
                anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: -14 }
                width: 90
                height: 90
                source: Qt.resolvedUrl("../tasks/done.svg")
            }
        }
    }
}
