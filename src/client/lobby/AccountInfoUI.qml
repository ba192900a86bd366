import QtQuick
import Orvanta

Item {
    id: account
    implicitWidth: 500
    implicitHeight: 112

    ButtonArea {
        id: button
        objectName: "_btnOpenAccountLevelReward"
        readonly property real corner: height / 2
        width: parent.width - 82
        height: parent.height
        Rectangle {
            anchors { fill: parent; leftMargin: 40 }
            radius: 32
            color: Look.ink
            opacity: button.pressed ? 0.85 : 0.62
        }
        Rectangle {
            width: 112
            height: 112
            radius: 56
            color: Look.panel
            border { color: Look.ink; width: 6 }
            Picture { objectName: "_imgAccountProfile"; anchors { fill: parent; margins: 12 } }
        }
        LevelBadge {
            id: badge
            x: 70
            y: 54
            width: 66
            height: 66
            LevelNumber { objectName: "_txtLevel" }
        }
        Label {
            objectName: "_txtPlayerName"
            x: 134
            y: 8
            width: parent.width - x - 16
            height: 50
            elide: Text.ElideRight
            color: Look.textOnColor
            font { pixelSize: 34; weight: Look.heavy }
        }
        ProgressBar {
            id: bar
            objectName: "_expBar"
            x: 142
            y: 62
            width: parent.width - x - 20
            height: 34
            track: "#50ffffff"
        }
        Label {
            objectName: "_txtExp"
            anchors.fill: bar
            horizontalAlignment: Text.AlignHCenter
            color: Look.textOnColor
            style: Text.Outline
            styleColor: Look.ink
            font { pixelSize: 22; weight: Look.heavy }
        }
    }
    RoundButton {
        objectName: "_btnPlayerName"
        anchors { right: parent.right; verticalCenter: parent.verticalCenter }
        width: 76
        height: 76
        icon: Qt.resolvedUrl("icons/copy.svg")
    }
    NewMark { objectName: "_alarmLayer"; x: -4; y: -10 }
    CurrencyAcquireEffectUI {
        objectName: "_acquireEffectUI"
        x: badge.x + badge.width / 2
        y: badge.y + badge.height / 2
        source: Qt.resolvedUrl("levels/level.svg")
    }
    SequentialAnimation {
        objectName: "LevelUp"
        NumberAnimation { target: badge; property: "scale"; to: 1.7; duration: 120; easing.type: Easing.OutCubic }
        NumberAnimation { target: badge; property: "scale"; to: 1; duration: 500; easing.type: Easing.OutBounce }
    }
}
