import QtQuick
import Orvanta

Item {
    id: selection
    property real onLeft: 0   // 1 if the panel is on the left, because it would cover the selection on the right
    property real room: 1000  // the available height; settings that need more are scrolled

    x: onLeft ? 180 : parent.width - width - Look.gap
    width: 560
    height: panel.height

    Panel {
        id: panel
        width: parent.width
        height: list.height + 40
        TouchArea { anchors.fill: parent }
        Column {
            id: list
            x: 20
            y: 20
            spacing: 6
            Item {
                width: 520
                height: 84
                Label {
                    objectName: "_txtName"
                    onTextChanged: shown.offset = Qt.point(0, 0)
                    width: parent.width - buttons.width - 12
                    height: parent.height
                    fontSizeMode: Text.HorizontalFit
                    minimumPixelSize: 20
                    font { pixelSize: 38; weight: Look.heavy }
                }
                Row {
                    id: buttons
                    anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                    spacing: 16
                    RoundButton { objectName: "_btnPause"; implicitWidth: 80; implicitHeight: 80; icon: Qt.resolvedUrl("../icons/touch.svg") }
                    RoundButton { objectName: "_btnTurn"; implicitWidth: 80; implicitHeight: 80; icon: Qt.resolvedUrl("../icons/turn.svg") }
                    RoundButton { objectName: "_btnDuplicate"; implicitWidth: 80; implicitHeight: 80; icon: Qt.resolvedUrl("../icons/copy.svg") }
                    RoundButton { objectName: "_btnErase"; implicitWidth: 80; implicitHeight: 80; icon: Qt.resolvedUrl("../icons/trash.svg"); color: Look.bad }
                }
            }
            Label {
                objectName: "_txtDescription"
                width: 520
                visible: text !== ""
                wrapMode: Text.WordWrap
                color: Look.textFaint
                font.pixelSize: Look.small
            }
            ScrollArea {
                id: shown
                width: 520
                height: Math.min(settings.height, selection.room - 40 - y)
                contentWidth: width
                contentHeight: settings.height
                horizontal: false
                Column {
                    id: settings
                    spacing: 6
                    // Updates the layout at once, because items that are clipped until the next frame can't be pressed.
                    onVisibleChildrenChanged: forceLayout()
                    ObjectSettingUI { objectName: "_slots" }
                    ObjectSettingUI { objectName: "_slots" }
                    ObjectSettingUI { objectName: "_slots" }
                    ObjectSettingUI { objectName: "_slots" }
                    ObjectSettingUI { objectName: "_slots" }
                    ObjectSettingUI { objectName: "_slots" }
                    ColorPickerUI { objectName: "_colors" }
                    PushButton { objectName: "_btnPath"; implicitWidth: 520; implicitHeight: 90; text: Words.editor_path }
                    PushButton { objectName: "_btnSetTrigger"; implicitWidth: 520; implicitHeight: 90; text: Words.editor_set_trigger }
                    PushButton { objectName: "_btnClearTrigger"; implicitWidth: 520; implicitHeight: 90; text: Words.editor_clear_trigger }
                }
            }
        }
    }
}
