import QtQuick
import Orvanta

// Blocks touches at once, but only becomes visible if the request takes a while.
ScreenFrame {
    id: overlay

    TouchArea { anchors.fill: parent }
    Item {
        id: wait
        anchors.fill: parent
        opacity: 0
        Dim {}
        Row {
            anchors.centerIn: parent
            spacing: Look.gap
            Repeater {
                model: [Look.primary, Look.gold, Look.secondary]
                Rectangle {
                    id: ball
                    required property color modelData
                    required property int index
                    width: 52
                    height: 52
                    radius: 26
                    color: modelData
                    transform: Translate { id: hop }
                    SequentialAnimation {
                        running: overlay.shown
                        loops: Animation.Infinite
                        PauseAnimation { duration: 120 * ball.index }
                        NumberAnimation { target: hop; property: "y"; to: -44; duration: 240; easing.type: Easing.OutQuad }
                        NumberAnimation { target: hop; property: "y"; to: 0; duration: 240; easing.type: Easing.InQuad }
                        PauseAnimation { duration: 120 * (3 - ball.index) }
                    }
                }
            }
        }
    }
    SequentialAnimation {
        running: overlay.shown
        onRunningChanged: if (!running && !overlay.shown) wait.opacity = 0
        PauseAnimation { duration: 300 }
        NumberAnimation { target: wait; property: "opacity"; to: 1; duration: Look.screen }
    }
}
