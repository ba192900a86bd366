import QtQuick
import Orvanta

// The banner appears large, and then shrinks to a badge below the runners at the top. The banners of the dead
// zone are between the two places.
ScreenFrame {
    Item {
        id: banner
        objectName: "_banner"
        anchors.horizontalCenter: parent.horizontalCenter
        width: words.width + 120
        height: 130
        y: 208
        visible: false
        transformOrigin: Item.Top

        Rectangle {
            anchors.fill: parent
            radius: 36
            color: Look.primary
            border { width: 9; color: Look.ink }
            rotation: -1.5
        }
        BigLabel {
            id: words
            anchors.centerIn: parent
            anchors.verticalCenterOffset: -4
            text: Words.fever_time
            color: Look.gold
            size: 84
        }

        SequentialAnimation {
            objectName: "On"
            PropertyAction { target: banner; property: "y"; value: 400 }
            NumberAnimation { target: banner; property: "scale"; from: 0; to: 0.95; duration: 400; easing.type: Easing.OutBack }
            PauseAnimation { duration: 1200 }
            ParallelAnimation {
                NumberAnimation { target: banner; property: "scale"; to: 0.5; duration: 350; easing.type: Easing.InOutBack }
                NumberAnimation { target: banner; property: "y"; to: 208; duration: 350; easing.type: Easing.InOutQuad }
            }
        }
    }
}
