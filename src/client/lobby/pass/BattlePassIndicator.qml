import QtQuick
import Orvanta

Item {
    id: pass
    implicitWidth: 300
    implicitHeight: 64

    ProgressBar {
        objectName: "_progressBar"
        anchors { left: badge.horizontalCenter; right: parent.right; verticalCenter: parent.verticalCenter }
        height: 44
        Label {
            objectName: "_txtPassProgress"
            anchors { centerIn: parent; horizontalCenterOffset: 14 }
            font { pixelSize: Look.small; weight: Look.heavy }
        }
    }
    Rectangle {
        id: badge
        width: 64
        height: 64
        radius: 32
        color: Look.primary
        border { color: Look.panel; width: 5 }
        Label { objectName: "_txtPassLevel"; anchors.centerIn: parent; color: Look.textOnColor; font.weight: Look.heavy }
    }
    CurrencyAcquireEffectUI {
        objectName: "_acquireEffectUI"
        x: badge.width / 2
        y: parent.height / 2
    }
}
