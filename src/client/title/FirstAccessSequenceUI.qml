import QtQuick
import Orvanta

// Dark strips above and below the film, as in a cinema, and a caption for each shot.
ScreenFrame {
    takesKeys: true

    TouchArea { anchors.fill: parent }
    component Strip: Rectangle {
        width: parent.width
        height: 110
        color: Look.ink
    }
    Strip {}
    Strip { anchors.bottom: parent.bottom }

    BigLabel {
        id: caption
        objectName: "_caption"
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 130 }
        size: 130
        color: Look.gold
    }
    SequentialAnimation {
        objectName: "Caption"
        PropertyAction { target: caption; property: "scale"; value: 0 }
        PauseAnimation { duration: 200 }
        NumberAnimation { target: caption; property: "scale"; to: 1; duration: 320; easing { type: Easing.OutBack; overshoot: 3 } }
    }

    Label {
        anchors { verticalCenter: parent.bottom; verticalCenterOffset: -55; left: parent.left; leftMargin: Look.margin }
        text: Words.intro_hold
        color: Look.textOnColor
        opacity: 0.8
    }
    BigLabel {
        objectName: "_layerHold"
        visible: false
        anchors { bottom: parent.bottom; bottomMargin: 130; right: parent.right; rightMargin: Look.margin }
        text: "\u25b6\u25b6"
        size: Look.title
    }
    PushButton {
        objectName: "_btnSkip"
        anchors { verticalCenter: parent.bottom; verticalCenterOffset: -55; right: parent.right; rightMargin: Look.margin }
        height: 80
        text: Words.intro_skip
    }
}
