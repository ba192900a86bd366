import QtQuick
import Orvanta

ScreenFrame {
    ScreenFrame {
        objectName: "_canvas"
        Rectangle {
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Look.margin }
            width: text.implicitWidth + 2 * Look.margin
            height: 72
            radius: height / 2
            color: Look.dim
            Label {
                id: text
                anchors.centerIn: parent
                text: Words.spectator_next_round
                color: Look.textOnColor
            }
        }
    }
}
