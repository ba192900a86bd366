import QtQuick
import Orvanta

ScreenFrame {
    property real warningMaxTime: 3  // seconds that are left when it is as red as can be

    Rectangle {  // beside the race's bar, where other races show the dead zone's clock
        x: 576 - width
        y: 44
        width: 62 + 30 * time.text.length  // stays while the digits change
        height: 68
        radius: height / 2
        color: Look.ink
        visible: time.text !== ""

        Label {
            id: time
            objectName: "_timerText"
            property real warning: 0  // how red it is while it is lit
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
