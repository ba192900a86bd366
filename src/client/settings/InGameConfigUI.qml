import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    takesKeys: true

    TouchArea {
        anchors.fill: parent
        Dim {}
    }
    ControlButtons { objectName: "_controls"; inSettings: true; shown: true }

    Panel {
        anchors.horizontalCenter: parent.horizontalCenter
        y: Look.margin
        width: column.width + 2 * Look.margin
        height: column.height + 2 * Look.margin
        Column {
            id: column
            x: Look.margin
            y: Look.margin
            spacing: Look.gap
            ToggleSet {
                id: layouts
                width: tabs.width
                height: tabs.height
                Row {
                    id: tabs
                    spacing: Look.gap / 3
                    LayoutTab { key: "DIRECTION_BUTTONS"; text: Words.controls_direction_buttons; how: Words.controls_direction_buttons_how }
                    LayoutTab { key: "JOYSTICK"; text: Words.controls_joystick; how: Words.controls_joystick_how }
                    LayoutTab { key: "JOYSTICK_AUTORUN"; text: Words.controls_joystick_autorun; how: Words.controls_joystick_autorun_how }
                    LayoutTab { key: "TOUCH"; text: Words.controls_touch; how: Words.controls_touch_how }
                    LayoutTab { key: "SIX_BUTTONS"; text: Words.controls_six_buttons; how: Words.controls_six_buttons_how }
                }
            }
            Row {
                spacing: Look.gap
                Label { height: Look.touch; text: Words.controls_button_size }
                SlideBar {
                    objectName: "_buttonSizeScaler"
                    anchors.verticalCenter: parent.verticalCenter
                    from: 0.6; to: 1.4; value: 1
                }
                PushButton { objectName: "_btnReset"; text: Words.controls_reset }
                PushButton { objectName: "_btnCancel"; text: Words.btn_cancel }
                PushButton { objectName: "_btnSave"; text: Words.controls_save; color: Look.primary }
            }
            Label {
                text: `${Array.from(tabs.children).find(tab => tab.on)?.how ?? ""}\n${Words.controls_move_buttons}`
                color: Look.textFaint
            }
        }
    }

    component LayoutTab: Tab {
        property string key
        property string how  // explains how to control the runner
        objectName: "_layout"
        group: layouts
    }
}
