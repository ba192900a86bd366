import QtQuick
import Orvanta

// A large button with an icon above a text.
ButtonArea {
    id: button
    property string text
    property url icon
    property color color: Look.panel
    readonly property bool isLight: color === Look.panel

    implicitWidth: 190
    implicitHeight: 170
    scale: hovered && !pressed ? 1.04 : 1
    Behavior on scale { NumberAnimation { duration: Look.instant; easing.type: Easing.OutBack } }

    Block {
        anchors.fill: parent
        color: button.color
        pressed: button.pressed
        Picture {
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 14 }
            width: 88
            height: 88
            source: button.icon
        }
        Label {
            anchors { bottom: parent.bottom; bottomMargin: 12; horizontalCenter: parent.horizontalCenter }
            text: button.text
            color: button.isLight ? Look.text : Look.textOnColor
            font { pixelSize: 30; weight: Look.heavy }
        }
    }
}
