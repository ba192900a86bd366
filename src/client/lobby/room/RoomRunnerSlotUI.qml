import QtQuick
import Orvanta

Item {
    implicitHeight: 158
    ButtonArea {
        id: button
        objectName: "_btnRunner"
        preferred: true
        anchors { fill: parent; margins: 9 }
        scale: hovered && !pressed ? 1.04 : 1
        Behavior on scale { NumberAnimation { duration: Look.instant; easing.type: Easing.OutBack } }
        Block {
            anchors.fill: parent
            color: Look.reru
            pressed: button.pressed
            Picture { objectName: "_imgPortrait"; anchors { fill: parent; margins: 8 } }
        }
        Rectangle {
            x: -7
            y: -7
            width: 46
            height: 46
            radius: 23
            color: Look.secondary
            border { color: Look.panel; width: 4 }
            Label { objectName: "_textLevel"; anchors.centerIn: parent; color: Look.textOnColor; font { pixelSize: 24; weight: Look.heavy } }
        }
    }
}
