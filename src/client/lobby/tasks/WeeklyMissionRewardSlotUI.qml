import QtQuick
import Orvanta

// Stands on the progress bar, at the number of points that unlocks the reward.
Item {
    id: milestone
    property real positionOnBar: 1  // from 0 to 1; set by the C++ class
    property bool claimable: false
    property bool claimed: false
    x: positionOnBar * parent.width - width / 2
    anchors.verticalCenter: parent.verticalCenter
    width: 128
    height: 128

    Glow { shown: milestone.claimable; radius: width / 2 }
    ButtonArea {
        id: take
        objectName: "_btnReward"
        readonly property real corner: height / 2
        anchors.fill: parent
        Block {
            anchors.fill: parent
            radius: height / 2
            color: milestone.claimable ? Look.primary : milestone.claimed ? Look.good : Look.edge
            pressed: take.pressed
            Picture {
                objectName: "_rewardImage"
                anchors.centerIn: parent
                width: 88
                height: 88
                opacity: milestone.claimed ? 0.45 : 1
            }
            Picture {
                anchors.centerIn: parent
                width: 64
                height: 64
                visible: milestone.claimed
                source: Qt.resolvedUrl("done.svg")
            }
        }
    }
    Label {
        objectName: "_txtMilestone"
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.bottom; topMargin: 2 }
        font { pixelSize: Look.small; weight: Look.heavy }
    }
}
