import QtQuick
import Orvanta

// Each choice shows a picture of a screen with thumbs on it.
ScreenFrame {
    takesKeys: true
    keysPause: Look.reactionTime  // because this screen opens in the middle of a run

    TouchArea { anchors.fill: parent }
    StartStripes {}
    component Choice: ToggleArea {
        id: choice
        property string key
        property string text
        property url picture
        objectName: "_layout"
        group: layouts
        width: 640
        height: 480
        scale: choice.on ? 1 : 0.92
        Behavior on scale { NumberAnimation { duration: Look.screen; easing.type: Easing.OutBack } }
        Block {
            anchors.fill: parent
            radius: 40
            depth: 16
            color: choice.on ? Look.gold : Look.panel
            pressed: choice.pressed
            Picture { anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 30 } width: 560; height: 330; source: choice.picture }
            Label { anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 24 } text: choice.text; font { pixelSize: Look.title; weight: Look.heavy } }
        }
    }
    Column {
        anchors.centerIn: parent
        spacing: 36
        Label {
            anchors.horizontalCenter: parent.horizontalCenter
            text: Words.input_type_title
            color: Look.textOnColor
            font { pixelSize: 72; weight: Look.heavy }
        }
        ToggleSet {
            id: layouts
            anchors.horizontalCenter: parent.horizontalCenter
            width: cards.width
            height: cards.height
            Row {
                id: cards
                spacing: Look.margin
                Choice { key: "DIRECTION_BUTTONS"; text: Words.controls_direction_buttons; picture: Qt.resolvedUrl("icons/thumb_buttons.svg") }
                Choice { key: "JOYSTICK"; text: Words.controls_joystick; picture: Qt.resolvedUrl("icons/thumb_stick.svg") }
            }
        }
        BigButton { objectName: "_btnConfirm"; anchors.horizontalCenter: parent.horizontalCenter; text: Words.input_type_confirm }
    }
}
