import QtQuick
import Orvanta

ScreenFrame {
    Rectangle { anchors.fill: parent; color: "#9cc9e8" }
    Row {
        x: 100; y: 100
        spacing: Look.gap
        PushButton { text: "Below" }
        PushButton { objectName: "_lifted"; text: "Lifted"; color: Look.primary }
        PushButton { text: "Below" }
    }
    PopupFrame {
        shown: true
        title: "Leave the race?"
        Label { text: "Your place goes to whoever comes next." }
        Row {
            spacing: Look.gap
            PushButton { text: "Stay"; color: Look.primary }
            PushButton { text: "Leave" }
        }
    }
}
