import QtQuick
import Orvanta

Panel {
    id: slot
    property alias tint: dot.color

    width: 330; height: 84
    radius: height / 2

    Rectangle {
        id: dot
        objectName: "_dot"
        x: 12; width: 60; height: 60; radius: 30
        anchors.verticalCenter: parent.verticalCenter
        Label { objectName: "_place"; anchors.centerIn: parent; color: Look.textOnColor; font.weight: Look.heavy }
    }
    Label { objectName: "_name"; x: 88; anchors.verticalCenter: parent.verticalCenter; font.weight: Look.heavy }
    Label {
        objectName: "_distance"
        anchors { right: parent.right; rightMargin: 30; verticalCenter: parent.verticalCenter }
        color: Look.textFaint
    }
}
