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
            property real warning: 1  // how red it blinks
            anchors.centerIn: parent
            color: Look.textOnColor
            font { pixelSize: Look.title; weight: Look.heavy }

            SequentialAnimation {
                objectName: "Warning"
                loops: Animation.Infinite
                PropertyAction { target: time; property: "color"; value: Qt.tint(Look.textOnColor, Qt.alpha(Look.bad, time.warning)) }
                PauseAnimation { duration: 300 }
                PropertyAction { target: time; property: "color"; value: Look.textOnColor }
                PauseAnimation { duration: 300 }
            }
        }
    }
}
