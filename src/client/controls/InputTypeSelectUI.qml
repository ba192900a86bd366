import QtQuick
import Orvanta

// The keys or buttons with what they do, or two pictures of a screen with thumbs on it.
ScreenFrame {
    id: screen
    property bool isTouched: false
    property bool isGamepad: false
    takesKeys: true
    keysPause: Look.surprise  // a key may still be held from the film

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
    component Deed: Rectangle {
        id: deed
        property string action
        property string text
        property url picture
        property color face
        property var keys: []             // instead of what the action says
        width: 410
        height: 270
        radius: 40
        color: Look.panel
        Rectangle {
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 22 }
            width: 100
            height: 100
            radius: 50
            color: deed.face
            Picture { anchors.centerIn: parent; width: 60; height: 60; source: deed.picture }
        }
        Row {
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 132 }
            spacing: 12
            Item {
                visible: deed.keys.length === 0
                width: cap.width
                height: cap.height
                KeyCap { id: cap; height: 72; action: deed.action }
            }
            Repeater {
                model: deed.keys
                KeyCap { required property string modelData; height: 72; text: modelData }
            }
        }
        Label {
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 14 }
            text: deed.text
            font { pixelSize: 38; weight: Look.heavy }
        }
    }

    Column {
        anchors.centerIn: parent
        spacing: 36
        Label {
            anchors.horizontalCenter: parent.horizontalCenter
            text: screen.isTouched ? Words.input_type_title : Words.input_type_keys
            color: Look.textOnColor
            font { pixelSize: 72; weight: Look.heavy }
        }
        ToggleSet {
            id: layouts
            objectName: "_layerTouch"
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
        Grid {
            objectName: "_layerKeys"
            anchors.horizontalCenter: parent.horizontalCenter
            visible: false
            columns: 4
            spacing: 28
            Deed { action: "Move"; keys: screen.isGamepad ? [] : ["A", "D"]; text: Words.control_move; picture: Qt.resolvedUrl("buttons/icons/turn.svg"); face: Look.reru }
            Deed { action: "Jump"; text: Words.control_jump; picture: Qt.resolvedUrl("buttons/icons/jump.svg"); face: Look.good }
            Deed { action: "Wire"; text: Words.control_wire; picture: Qt.resolvedUrl("buttons/icons/wire.svg"); face: Look.primary }
            Deed { action: "Slide"; text: Words.control_slide; picture: Qt.resolvedUrl("buttons/icons/parry.svg"); face: Look.secondary }
            Deed { action: "Skill1"; text: Words.control_skill1; picture: Qt.resolvedUrl("buttons/icons/skill.svg"); face: Look.zuziru }
            Deed { action: "Item"; text: Words.control_item; picture: Qt.resolvedUrl("buttons/icons/item.svg"); face: Look.dozavi }
            Deed { action: "Restart"; text: Words.control_restart; picture: Qt.resolvedUrl("../hud/icons/restart.svg"); face: Look.veze }
            Deed { action: "Disconnect"; text: Words.control_disconnect; picture: Qt.resolvedUrl("../hud/icons/menu.svg"); face: Look.ravazo }
        }
        BigButton { objectName: "_btnConfirm"; anchors.horizontalCenter: parent.horizontalCenter; text: Words.input_type_confirm }
    }
}
