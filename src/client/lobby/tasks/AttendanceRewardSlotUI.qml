import QtQuick
import Orvanta

Item {
    id: day
    property bool claimable: false
    property bool claimed: false
    implicitWidth: 232

    Glow { shown: day.claimable }
    ButtonArea {
        id: button
        objectName: "_btnGetReward"
        anchors.fill: parent
        preferred: day.claimable

        Block {
            anchors.fill: parent
            color: day.claimable ? Look.primary : Look.field
            pressed: button.pressed
            depth: day.claimable ? Look.depth : 0

            Label {
                objectName: "_txtDay"
                anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 18 }
                color: day.claimable ? Look.textOnColor : Look.text
                font.weight: Look.heavy
            }
            ContentSlotUI {
                objectName: "_reward"
                anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 84 }
                width: 150
                height: 150
                opacity: day.claimed ? 0.35 : 1
            }
            Label {
                objectName: "_txtRewardName"
                anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 18 }
                width: parent.width - 20
                height: 72
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.WordWrap
                fontSizeMode: Text.Fit
                minimumPixelSize: 20
                visible: !day.claimable
                font.pixelSize: Look.small
            }
            Label {
                anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 28 }
                text: Words.attendance_get
                visible: day.claimable
                color: Look.textOnColor
                font { pixelSize: 44; weight: Look.heavy }
            }
            Picture {
                anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 110 }
                width: 110
                height: 110
                visible: day.claimed
                source: Qt.resolvedUrl("done.svg")
            }
        }
    }
}
