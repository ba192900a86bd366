import QtQuick
import Orvanta

Item {
    id: info
    implicitWidth: 400
    implicitHeight: 112

    ButtonArea {
        id: button
        objectName: "_btnOpenMasteryLevelReward"
        anchors.fill: parent
        Block {
            anchors.fill: parent
            color: button.hovered ? Qt.lighter(Look.secondary, 1.08) : Look.secondary
            pressed: button.pressed
            Picture { objectName: "_imgRunnerSymbol"; x: 14; anchors.verticalCenter: parent.verticalCenter; width: 76; height: 76 }
            Label {
                x: 104
                y: 8
                height: 44
                text: Words.race_mastery
                color: Look.textOnColor
                font { pixelSize: 32; weight: Look.heavy }
            }
            ProgressBar { objectName: "_expBar"; x: 104; y: 54; width: parent.width - x - 100; height: 36; track: "#50000000" }
            Label {
                objectName: "_txtExp"
                x: 104
                y: 54
                width: parent.width - x - 100
                height: 36
                horizontalAlignment: Text.AlignHCenter
                color: Look.textOnColor
                style: Text.Outline
                styleColor: Look.ink
                font { pixelSize: 22; weight: Look.heavy }
            }
            LevelBadge {
                anchors { right: parent.right; rightMargin: 12; verticalCenter: parent.verticalCenter }
                width: 76
                height: 76
                LevelNumber { objectName: "_txtLevel" }
            }
        }
    }
    NewMark { objectName: "_alarmLayer"; anchors { right: parent.right; top: parent.top; margins: -10 } }
}
