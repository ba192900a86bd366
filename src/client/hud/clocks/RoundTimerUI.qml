import QtQuick
import Orvanta

ScreenFrame {
    property real warningMaxTime: 3  // seconds that are left when the warning reaches its full strength

    Rectangle {  // beside the runners at the top, where other races show the dead zone's clock
        x: 576 - width
        y: 44
        width: 62 + 30 * time.text.length  // only depends on the number of digits, so that it doesn't flicker
        height: 68
        radius: height / 2
        color: Look.ink
        visible: time.text !== ""

        Label {
            id: time
            objectName: "_timerText"
            property real warning: 0  // how red the text is while it is lit, from 0 to 1
            property bool lit: false
            anchors.centerIn: parent
            color: lit ? Qt.tint(Look.textOnColor, Qt.alpha(Look.bad, warning)) : Look.textOnColor
            font { pixelSize: Look.title; weight: Look.heavy }

            SequentialAnimation {
                objectName: "Warning"
                loops: Animation.Infinite
                PropertyAction { target: time; property: "lit"; value: true }
                PauseAnimation { duration: 300 }
                PropertyAction { target: time; property: "lit"; value: false }
                PauseAnimation { duration: 300 }
            }
        }
    }
}
