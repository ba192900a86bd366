import QtQuick
import Orvanta

Rectangle {
    id: stat
    width: 560
    height: 58
    radius: 18
    color: Look.ink  // makes the colours for better and worse values readable

    Picture { objectName: "_imgIcon"; x: 12; y: 7; width: 44; height: 44 }
    Label { objectName: "_textStatName"; x: 68; height: parent.height; color: Look.textOnColor; font.pixelSize: Look.small }
    Row {
        anchors { right: parent.right; rightMargin: 18 }
        height: parent.height
        spacing: 12
        Label { objectName: "_textStatValue"; height: parent.height; color: Look.textOnColor; font { pixelSize: 28; weight: Look.heavy } }
        Label { objectName: "_textNextLevelStatValue"; height: parent.height; font { pixelSize: 28; weight: Look.heavy } }
    }
    ColorAnimation { objectName: "RankUp"; target: stat; property: "color"; from: Look.good; to: Look.ink; duration: 1000 }
}
