import QtQuick
import Orvanta

Item {
    anchors.fill: parent

    Label {
        objectName: "_txtStageName"
        anchors.horizontalCenter: parent.horizontalCenter
        y: 80
        color: Look.textOnColor
        font { pixelSize: Look.huge; weight: Look.heavy }
    }
    Panel {
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 280 }
        width: 1240
        height: 480
        Picture { objectName: "_imgTipIcon"; x: 40; y: 40; width: 400; height: 400 }
        Column {
            anchors.verticalCenter: parent.verticalCenter
            x: 480
            width: 700
            spacing: Look.gap
            Label { objectName: "_txtTipName"; width: parent.width; wrapMode: Text.Wrap; font { pixelSize: Look.title; weight: Look.heavy } }
            Label { objectName: "_txtTipDesc"; width: parent.width; wrapMode: Text.Wrap; lineHeight: 1.2 }
        }
    }
}
