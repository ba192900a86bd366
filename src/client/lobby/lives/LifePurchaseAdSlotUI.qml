import QtQuick
import Orvanta

Column {
    spacing: Look.gap
    ContentSlotUI { objectName: "_reward"; width: 220; height: 220; anchors.horizontalCenter: parent.horizontalCenter }
    PushButton { objectName: "_showAdButton"; text: Words.lives_watch; width: 360; height: 110 }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Look.gap
        Label { objectName: "_adCountText"; font.weight: Look.heavy }
        Label { objectName: "_expirationText"; color: Look.textFaint }
    }
}
