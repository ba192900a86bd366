import QtQuick
import Orvanta

Item {
    anchors.fill: parent

    Column {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 50
        Label {
            objectName: "_txtMapName"
            anchors.horizontalCenter: parent.horizontalCenter
            color: Look.textOnColor
            font { pixelSize: Look.huge; weight: Look.heavy }
        }
        Label { objectName: "_txtCreatorTag"; anchors.horizontalCenter: parent.horizontalCenter; color: Look.textOnColor; opacity: 0.8 }
    }
    Panel {
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 240 }
        width: 1040
        height: 600
        Picture {
            objectName: "_imgMapThumbnail"
            anchors { fill: parent; margins: 20 }
            color: Look.field
        }
        Rectangle {
            anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.bottom }
            width: lives.width + 2 * Look.gap
            height: 92
            radius: 46
            color: Look.text
            Row {
                id: lives
                anchors.centerIn: parent
                spacing: 12
                Picture { objectName: "_imgLife"; width: 64; height: 64 }
                Label { objectName: "_txtRemainsLives"; height: 64; color: Look.textOnColor; font { pixelSize: Look.title; weight: Look.heavy } }
            }
        }
    }
}
