import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    animated: false

    // The streaks are rotated to the direction of the camera. The middle of the screen stays free.
    Item {
        id: lines
        objectName: "_lines"
        property real flown: 0  // how far the streaks have flown, from 0 to 1
        anchors.centerIn: parent
        width: Math.hypot(screen.width, screen.height)
        height: screen.height
        opacity: 0
        visible: opacity > 0
        NumberAnimation on flown { running: lines.visible; from: 0; to: 1; duration: 700; loops: Animation.Infinite }

        Repeater {
            model: 18
            Rectangle {
                required property int index
                readonly property real random: (index * 0.618) % 1
                readonly property real fromMiddle: 0.3 + 0.2 * random
                x: lines.width * (1.2 - 1.4 * ((lines.flown + random * 7) % 1))
                y: lines.height * (0.5 + (index % 2 ? fromMiddle : -fromMiddle))
                width: 220 + 260 * random
                height: 4 + 4 * ((random * 5) % 1)
                radius: height / 2
                color: Qt.alpha("white", 0.75)
            }
        }
    }
}
