import QtQuick
import Orvanta

ScreenFrame {
    id: screen

    Panel {
        anchors.centerIn: parent
        width: words.width + 2 * Look.margin
        height: words.height + 2 * Look.margin
        scale: screen.shown ? 1 : 0.6
        Behavior on scale { NumberAnimation { duration: 2 * Look.screen; easing.type: Easing.OutBack } }
        Column {
            id: words
            anchors.centerIn: parent
            spacing: Look.gap
            Picture { anchors.horizontalCenter: parent.horizontalCenter; width: 140; height: 140; source: Qt.resolvedUrl("../../../hud/icons/dead_zone.svg") }
            Label { anchors.horizontalCenter: parent.horizontalCenter; text: Words.tip_zone_name; font { pixelSize: Look.title; weight: Look.heavy } }
            Label { width: 900; horizontalAlignment: Text.AlignHCenter; wrapMode: Text.Wrap; text: Words.tip_zone_desc }
        }
    }
}
