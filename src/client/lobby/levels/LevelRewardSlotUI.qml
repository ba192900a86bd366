import QtQuick
import Orvanta

Item {
    id: level
    property bool gettable: false
    property bool rewarded: false
    readonly property bool reached: gettable || rewarded
    implicitWidth: 236
    implicitHeight: 590

    Rectangle {  // glow of a reward that can be claimed
        anchors { fill: button; margins: -10 }
        radius: Look.radius + 10
        color: Look.gold
        visible: level.gettable
        SequentialAnimation on opacity {
            running: level.gettable && level.visible
            loops: Animation.Infinite
            NumberAnimation { from: 1; to: 0.3; duration: 700; easing.type: Easing.InOutSine }
            NumberAnimation { from: 0.3; to: 1; duration: 700; easing.type: Easing.InOutSine }
        }
    }
    ButtonArea {
        id: button
        objectName: "_btnGetReward"
        preferred: level.gettable
        x: 10
        y: 20
        width: parent.width - 20
        height: 384
        Block {
            anchors.fill: parent
            color: level.gettable ? Look.primary : level.rewarded ? Look.field : Look.panel
            pressed: button.pressed
            Picture {
                objectName: "_imageRewardIcon"
                anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 34 }
                width: 180
                height: 180
                opacity: level.rewarded ? 0.4 : 1
            }
            BigLabel {
                objectName: "_textRewardAmount"
                anchors { right: parent.right; rightMargin: 16; top: parent.top; topMargin: 166 }
                size: 46
                visible: !level.rewarded
            }
            Label {
                objectName: "_textRewardName"
                anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 16 }
                width: parent.width - 20
                height: 84
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.WordWrap
                fontSizeMode: Text.Fit
                minimumPixelSize: 20
                visible: !level.gettable
                color: level.rewarded ? Look.textFaint : Look.text
                font { pixelSize: 30; weight: Look.heavy }
            }
            Label {
                anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 34 }
                text: Words.attendance_get
                visible: level.gettable
                color: Look.textOnColor
                font { pixelSize: 44; weight: Look.heavy }
            }
            Picture {
                anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 64 }
                width: 120
                height: 120
                visible: level.rewarded
                source: Qt.resolvedUrl("../tasks/done.svg")
            }
        }
    }
    Rectangle {  // the level's number on the progress bar
        anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.top; verticalCenterOffset: 480 }
        width: 88
        height: 88
        radius: 44
        color: level.reached ? Look.gold : Look.panel
        border { color: Look.ink; width: 6 }
        Label { objectName: "_textLevel"; anchors.centerIn: parent; font { pixelSize: 42; weight: Look.heavy } }
    }
    Label {
        objectName: "_textTargetExp"
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 534 }
        color: Look.textOnColor
        font.weight: Look.heavy
    }
}
