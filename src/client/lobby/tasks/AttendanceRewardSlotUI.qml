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
                anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 34 }
                color: day.claimable ? Look.textOnColor : Look.text
                font.weight: Look.heavy
            }
            ContentSlotUI {
                objectName: "_reward"
                anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 160 }
                width: 164
                height: 164
                opacity: day.claimed ? 0.35 : 1
            }
            Label {
                objectName: "_txtRewardName"
                anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 40 }
                width: parent.width - 20
                height: 72
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.WordWrap
                fontSizeMode: Text.Fit
                minimumPixelSize: 20
                visible: !day.claimable
                font.pixelSize: 30
            }
            Label {
                anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 52 }
                text: Words.attendance_get
                visible: day.claimable
                color: Look.textOnColor
                font { pixelSize: 44; weight: Look.heavy }
            }
            Picture {
                anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 178 }
                width: 130
                height: 130
                visible: day.claimed
                source: Qt.resolvedUrl("done.svg")
            }
        }
    }
}
