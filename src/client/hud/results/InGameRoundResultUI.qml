import QtQuick
import Orvanta

ScreenFrame {
    id: screen

    Panel {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Look.margin }
        width: 330
        height: 400
        scale: screen.shown ? 1 : 0.7
        Behavior on scale { NumberAnimation { duration: Look.screen; easing.type: Easing.OutBack } }

        Picture {
            objectName: "_winnerPictureImg"
            anchors { fill: parent; margins: 12; bottomMargin: 76 }
            fillMode: Image.PreserveAspectCrop
        }
        Label {
            objectName: "_winnerName"
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Look.gap / 2 }
            width: Math.min(implicitWidth, parent.width - Look.gap)
            elide: Text.ElideRight
            font.weight: Look.heavy
        }
        BigLabel {
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.top; bottomMargin: Look.gap / 2 }
            text: Words.race_round_winner
            size: Look.title
            color: Look.gold
        }
    }
}
