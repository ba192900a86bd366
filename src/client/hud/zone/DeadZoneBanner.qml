import QtQuick
import Orvanta

Rectangle {
    property alias text: warning.text
    anchors.horizontalCenter: parent.horizontalCenter
    y: 284
    width: warning.width + 190
    height: 104
    radius: 36
    color: Look.danger
    border { width: 8; color: Look.ink }
    Picture { x: 24; y: 12; width: 80; height: 80; source: Qt.resolvedUrl("../icons/dead_zone.svg") }
    Label { id: warning; x: 128; height: 98; color: Look.textOnColor; font { pixelSize: Look.title; weight: Look.heavy } }
}
