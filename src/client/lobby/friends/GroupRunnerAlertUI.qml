import QtQuick
import Orvanta

ScreenFrame {
    Rectangle {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Look.margin }
        width: words.implicitWidth + 2 * Look.margin
        height: 80
        radius: 40
        color: Look.ink
        Label { id: words; objectName: "_groupAlert"; anchors.centerIn: parent; color: Look.textOnColor; font.weight: Look.heavy }
    }
}
