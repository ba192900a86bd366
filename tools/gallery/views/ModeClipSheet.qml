import QtQuick
import Orvanta

ScreenFrame {
    animated: false
    Rectangle { anchors.fill: parent; color: Look.panel }
    Grid {
        anchors.centerIn: parent
        columns: 5
        spacing: 10
        Repeater {
            model: 25
            ModeClip {
                required property int index
                width: 340
                height: 206
                shows: ["mode_main", "mode_timeattack", "mode_goal", "mode_crownchaser", "mode_fallingsky"][Math.floor(index / 5)]
                Component.onCompleted: time = 0.5 + 0.75 * (index % 5)
            }
        }
    }
}
