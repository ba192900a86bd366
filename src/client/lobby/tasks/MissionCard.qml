import QtQuick
import Orvanta

// A mission's icon, description and progress. Children of this item are shown as the mission's rewards.
Item {
    id: card
    property bool claimable: false
    property bool claimed: false
    property color color: Look.field
    default property alias rewards: rewards.data

    implicitWidth: 274
    implicitHeight: 400

    Glow { shown: card.claimable }
    ButtonArea {
        id: claim
        objectName: "_btnClaim"
        anchors.fill: parent
        preferred: card.claimable
        visible: false
    }
    Block {
        anchors.fill: parent
        color: card.claimable ? Look.primary : card.color
        pressed: claim.pressed
        depth: card.claimable ? Look.depth : 0

        Picture {
            objectName: "_imgMissionIcon"
            anchors.horizontalCenter: parent.horizontalCenter
            y: 20
            width: 112
            height: 112
            opacity: card.claimed ? 0.35 : 1
        }
        Label {
            objectName: "_txtMissionDesc"
            anchors.horizontalCenter: parent.horizontalCenter
            y: 136
            width: parent.width - 28
            height: 124
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.WordWrap
            fontSizeMode: Text.Fit
            minimumPixelSize: 22
            color: card.claimable ? Look.textOnColor : card.claimed ? Look.textFaint : Look.text
            font { pixelSize: 32; weight: Look.heavy }
        }
        Row {
            id: rewards
            anchors.horizontalCenter: parent.horizontalCenter
            y: 268
            height: 52
            spacing: 18
            visible: !card.claimed
        }
        ProgressBar {
            objectName: "_progressBar"
            anchors.horizontalCenter: parent.horizontalCenter
            y: 344
            width: parent.width - 36
            height: 48
            track: Look.panel
            opacity: card.claimable || card.claimed ? 0 : 1
            Label {
                objectName: "_txtMissionProgress"
                anchors.centerIn: parent
                font { pixelSize: Look.small; weight: Look.heavy }
            }
        }
        Label {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 338
            height: 60
            text: Words.attendance_get
            visible: card.claimable
            color: Look.textOnColor
            font { pixelSize: 44; weight: Look.heavy }
        }
        Picture {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 290
            width: 100
            height: 100
            visible: card.claimed
            source: Qt.resolvedUrl("done.svg")
        }
    }
    RoundButton {
        objectName: "_btnReRoll"
        anchors { right: parent.right; top: parent.top; margins: -6 }
        width: 84
        height: 84
        icon: Qt.resolvedUrl("change.svg")
    }
}
