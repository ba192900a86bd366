import QtQuick
import Orvanta

Item {
    anchors.fill: parent

    Row {
        x: 120
        y: 70
        spacing: Look.gap
        Picture { objectName: "_iconGameMode"; width: 140; height: 140 }
        Column {
            anchors.verticalCenter: parent.verticalCenter
            Label { objectName: "_textMapName"; color: Look.textOnColor; font { pixelSize: Look.huge; weight: Look.heavy } }
            Label { objectName: "_textMapCreator"; color: Look.textOnColor; opacity: 0.8; visible: text !== "" }
        }
    }
    Row {
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 240 }
        spacing: 36
        Repeater {
            model: 4
            LoadingGameInfoCharacterSlot { objectName: "_gameInfoCharacterSlots"; visible: false }
        }
    }
}
