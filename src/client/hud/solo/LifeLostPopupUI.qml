import QtQuick
import Orvanta

PopupFrame {
    keysPause: Look.readingTime

    Column {
        width: 720
        spacing: Look.gap
        Picture {
            anchors.horizontalCenter: parent.horizontalCenter
            width: 260
            height: 260
            source: Qt.resolvedUrl("broken_heart.svg")
        }
        Label {
            anchors.horizontalCenter: parent.horizontalCenter
            text: Words.lives_none_left
            font { pixelSize: Look.title; weight: Look.heavy }
        }
        PushButton { objectName: "_btnClose"; text: Words.ingame_setting_returntolobby; color: Look.primary; width: 720 }
    }
}
