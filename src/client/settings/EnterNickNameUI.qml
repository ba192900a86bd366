import QtQuick
import Orvanta

PopupFrame {
    panel.anchors.verticalCenterOffset: 230  // below the runner in the lobby
    property int minNameLength: 2
    property int maxNameLength: 12

    Label {
        anchors.horizontalCenter: parent.horizontalCenter
        text: Words.nickname_title
        font { pixelSize: Look.title; weight: Look.heavy }
    }
    TextField { objectName: "_playerName"; width: 720; height: 120 }
    Label {
        anchors.horizontalCenter: parent.horizontalCenter
        text: Words.nickname_rule
        color: Look.textFaint
        font.pixelSize: Look.small
    }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Look.gap
        PushButton { objectName: "_buttonCancel"; text: Words.btn_cancel }
        PushButton { objectName: "_buttonEnter"; text: Words.nickname_enter; color: Look.primary; preferred: true; width: 360 }
    }
}
