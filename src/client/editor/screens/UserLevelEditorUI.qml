import QtQuick
import Orvanta

ScreenFrame {
    id: screen

    component ToolButton: ButtonArea {
        id: tool
        property url icon
        property string text
        property bool taken: false
        width: 132
        height: 112
        Block {
            anchors.fill: parent
            color: tool.taken ? Look.primary : Look.secondary
            pressed: tool.pressed
            Picture { anchors.horizontalCenter: parent.horizontalCenter; y: 10; width: 52; height: 52; source: tool.icon }
            Label {
                y: 64
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: tool.text
                color: Look.textOnColor
                font { pixelSize: 22; weight: Look.heavy }
            }
        }
    }

    Row {
        anchors { left: parent.left; top: parent.top; margins: Look.gap }
        spacing: 16
        RoundButton { objectName: "_btnQuit"; icon: Qt.resolvedUrl("../../lobby/icons/home.svg") }
        RoundButton { objectName: "_btnUndo"; icon: Qt.resolvedUrl("../icons/undo.svg") }
        RoundButton { objectName: "_btnRedo"; icon: Qt.resolvedUrl("../icons/redo.svg") }
        Rectangle {
            width: count.implicitWidth + 2 * Look.gap
            height: Look.touch
            radius: height / 2
            color: Qt.alpha(Look.ink, 0.62)
            Label {
                id: count
                objectName: "_txtCount"
                anchors.centerIn: parent
                color: Look.textOnColor
                font { pixelSize: Look.small; weight: Look.heavy }
            }
        }
    }
    Row {
        anchors { right: parent.right; top: parent.top; margins: Look.gap }
        spacing: 16
        PushButton {
            objectName: "_btnMode"
            implicitWidth: 260
            Label { objectName: "_txtMode"; anchors.centerIn: parent; color: Look.textOnColor; font.weight: Look.heavy }
        }
        PushButton {
            objectName: "_btnTheme"
            implicitWidth: 260
            Label { objectName: "_txtTheme"; anchors.centerIn: parent; color: Look.textOnColor; font.weight: Look.heavy }
        }
        PushButton { objectName: "_btnSave"; text: Words.editor_save; color: Look.good }
        PushButton { objectName: "_btnPlay"; text: Words.editor_play; color: Look.primary }
    }

    Column {
        anchors { left: parent.left; verticalCenter: parent.verticalCenter; leftMargin: Look.gap }
        spacing: 12
        ToolButton { objectName: "_btnSelect"; icon: Qt.resolvedUrl("../icons/select.svg"); text: Words.editor_select }
        ToolButton { objectName: "_btnEraser"; icon: Qt.resolvedUrl("../icons/eraser.svg"); text: Words.editor_erase }
        ToolButton { objectName: "_btnBlocks"; icon: Qt.resolvedUrl("../icons/block.svg"); text: Words.editor_blocks }
        ToolButton { objectName: "_btnObjects"; icon: Qt.resolvedUrl("../icons/objects.svg"); text: Words.editor_objects }
        ToolButton { objectName: "_btnNpcs"; icon: Qt.resolvedUrl("../icons/creatures.svg"); text: Words.editor_creatures }
        ToolButton { objectName: "_btnDecorations"; icon: Qt.resolvedUrl("../icons/decorations.svg"); text: Words.editor_decorations }
    }

    ScrollArea {
        objectName: "_palette"
        property real contentSpace: 12
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Look.gap; leftMargin: 180 }
        height: 180
        horizontal: true
        vertical: false
    }

    Label {
        id: notice
        objectName: "_txtNotice"
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 150 }
        color: Look.textOnColor
        font { pixelSize: 40; weight: Look.heavy }
        style: Text.Outline
        styleColor: Look.ink
    }
    SequentialAnimation {
        objectName: "Notice"
        PropertyAction { target: notice; property: "opacity"; value: 1 }
        PauseAnimation { duration: 2200 }
        NumberAnimation { target: notice; property: "opacity"; to: 0; duration: 300 }
    }

    Panel {
        objectName: "_settings"
        anchors { right: parent.right; top: parent.top; topMargin: 150; rightMargin: Look.gap }
        width: 568
        height: list.height + 2 * Look.gap
        TouchArea { anchors.fill: parent }
        Column {
            id: list
            x: Look.gap
            y: Look.gap
            spacing: 8
            Label { objectName: "_txtName"; font { pixelSize: 40; weight: Look.heavy } }
            Label {
                objectName: "_txtDescription"
                width: 520
                wrapMode: Text.WordWrap
                color: Look.textFaint
                font.pixelSize: Look.small
            }
            ObjectSettingUI { objectName: "_slots" }
            ObjectSettingUI { objectName: "_slots" }
            ObjectSettingUI { objectName: "_slots" }
            ObjectSettingUI { objectName: "_slots" }
            ObjectSettingUI { objectName: "_slots" }
            ObjectSettingUI { objectName: "_slots" }
            Row {
                spacing: 16
                RoundButton { objectName: "_btnTurn"; icon: Qt.resolvedUrl("../icons/turn.svg") }
                RoundButton { objectName: "_btnDuplicate"; icon: Qt.resolvedUrl("../icons/more.svg") }
                RoundButton { objectName: "_btnErase"; icon: Qt.resolvedUrl("../icons/trash.svg"); color: Look.bad }
            }
        }
    }
}
