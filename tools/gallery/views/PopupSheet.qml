import QtQuick
import Orvanta

ScreenFrame {
    Rectangle { anchors.fill: parent; color: "#9cc9e8" }
    Row {
        x: 100; y: 100
        spacing: Look.gap
        PushButton { text: "Below"; color: Look.text }
        PushButton { objectName: "_lifted"; text: "Lifted"; color: Look.primary }
        PushButton { text: "Below"; color: Look.text }
    }
    PopupFrame {
        shown: true
        title: Words.ingame_setting_returntolobby
        Label { text: Words.ingame_setting_ingame_desc }
        Row {
            spacing: Look.gap
            PushButton { text: Words.btn_yes; color: Look.primary }
            PushButton { text: Words.btn_no }
        }
    }
}
