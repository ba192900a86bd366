import QtQuick
import Orvanta

ScreenFrame {
    Rectangle {
        objectName: "_notice"
        visible: false
        anchors.centerIn: parent
        width: text.implicitWidth + 120
        height: 110
        radius: 36
        color: Look.ink
        Label { id: text; anchors.centerIn: parent; text: Words.line_is_silent; color: Look.textOnColor; font.weight: Look.heavy }
    }
}
