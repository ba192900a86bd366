import QtQuick
import Orvanta

ScreenFrame {
    ScreenFrame {
        id: canvas
        objectName: "_canvas"
        shown: true

        RacePositionUI {
            objectName: "_racePositionUI"
            anchors.horizontalCenter: parent.horizontalCenter
            y: canvas.shown ? Look.gap : -height
            Behavior on y { NumberAnimation { duration: 2 * Look.screen; easing.type: Easing.OutBack } }
        }
        RoundButton {
            objectName: "_buttonSetting"
            anchors { right: parent.right; top: parent.top; margins: Look.gap }
            icon: Qt.resolvedUrl("../icons/menu.svg")
            RoundKey { action: "Disconnect" }
        }
        Row {
            anchors { left: parent.left; top: parent.top; margins: Look.gap }
            spacing: Look.gap
            LifeIndicator { objectName: "_lives" }
            SuperCoinIndicator { objectName: "_superCoins" }
        }
    }
}
