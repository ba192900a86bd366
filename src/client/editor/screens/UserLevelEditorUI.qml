import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    // Set by the C++ class.
    property real keysInMenu: 0   // 1 while keyboard and gamepad control the buttons instead of the map
    property real editsDetail: 0  // 1 while DetailUI replaces the tools

    component ToolButton: ButtonArea {
        id: tool
        property url icon
        property string text
        property real chosen: 0
        width: 132
        height: 112
        Block {
            anchors.fill: parent
            color: tool.chosen ? Look.primary : Look.secondary
            pressed: tool.pressed
            Picture { anchors.horizontalCenter: parent.horizontalCenter; y: 10; width: 52; height: 52; source: tool.icon }
            Label {
                x: 6
                y: 64
                width: parent.width - 12
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 14
                text: tool.text
                color: Look.textOnColor
                font { pixelSize: 22; weight: Look.heavy }
            }
        }
    }
    component Count: Row {
        property alias name: number.objectName
        property alias icon: picture.source
        spacing: 6
        Picture { id: picture; width: 38; height: 38 }
        Label {
            id: number
            height: 38
            color: Look.textOnColor
            font { pixelSize: 24; weight: Look.heavy }
        }
    }

    MenuArea { open: screen.keysInMenu > 0 && screen.shown; onCloseRequested: screen.Game.call("BackToMap") }

    // These take presses between the buttons, which would build on the map behind them.
    TouchArea { anchors.fill: leftButtons }
    TouchArea { anchors.fill: rightButtons }
    TouchArea { anchors.fill: tools; visible: tools.visible }

    Row {
        id: leftButtons
        anchors { left: parent.left; top: parent.top; margins: Look.gap }
        spacing: 12
        RoundButton { objectName: "_btnQuit"; icon: Qt.resolvedUrl("../../lobby/icons/home.svg") }
        RoundButton { objectName: "_btnUndo"; icon: Qt.resolvedUrl("../icons/undo.svg") }
        RoundButton { objectName: "_btnRedo"; icon: Qt.resolvedUrl("../icons/redo.svg") }
    }
    Rectangle {
        anchors { left: parent.left; top: parent.top; leftMargin: 360; topMargin: 42 }
        width: counts.width + 2 * Look.gap
        height: 60
        radius: 30
        color: Qt.alpha(Look.ink, 0.62)
        TouchArea { anchors.fill: parent }  // takes presses, which would build on the map behind it
        Row {
            id: counts
            anchors.centerIn: parent
            spacing: 20
            Count { name: "_txtBlocks"; icon: Qt.resolvedUrl("../icons/block.svg") }
            Count { name: "_txtObjects"; icon: Qt.resolvedUrl("../icons/objects.svg") }
            Count { name: "_txtNpcs"; icon: Qt.resolvedUrl("../icons/creatures.svg") }
            Count { name: "_txtDecorations"; icon: Qt.resolvedUrl("../icons/decorations.svg") }
            Count { name: "_txtSuperCoins"; icon: Qt.resolvedUrl("../../hud/icons/super_coin.svg") }
        }
    }
    Row {
        id: rightButtons
        anchors { right: parent.right; top: parent.top; margins: Look.gap }
        spacing: 12
        RoundButton { objectName: "_btnMap"; icon: Qt.resolvedUrl("../../lobby/icons/settings.svg") }
        PushButton { objectName: "_btnSave"; implicitWidth: 200; text: Words.editor_save; color: Look.good }
        PushButton { objectName: "_btnPlay"; text: Words.editor_play; color: Look.primary }
    }

    Column {
        id: tools
        visible: !screen.editsDetail
        anchors { left: parent.left; top: parent.top; leftMargin: Look.gap; topMargin: 150 }
        spacing: 10
        ToolButton { objectName: "_btnSelect"; icon: Qt.resolvedUrl("../icons/select.svg"); text: Words.editor_select }
        ToolButton { objectName: "_btnEraser"; icon: Qt.resolvedUrl("../icons/eraser.svg"); text: Words.editor_erase }
        ToolButton { objectName: "_btnBlocks"; icon: Qt.resolvedUrl("../icons/block.svg"); text: Words.editor_blocks }
        ToolButton { objectName: "_btnObjects"; icon: Qt.resolvedUrl("../icons/objects.svg"); text: Words.editor_objects }
        ToolButton { objectName: "_btnNpcs"; icon: Qt.resolvedUrl("../icons/creatures.svg"); text: Words.editor_creatures }
        ToolButton { objectName: "_btnDecorations"; icon: Qt.resolvedUrl("../icons/decorations.svg"); text: Words.editor_decorations }
    }

    PaletteUI {
        id: palette
        objectName: "_palette"
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: Look.gap; leftMargin: 180 }
        height: 320
        above: selection.onLeft ? selection : null
    }
    Rectangle {
        id: notice
        readonly property real from: selection.visible && selection.onLeft ? selection.x + selection.width : 0
        readonly property real to: selection.visible && !selection.onLeft ? selection.x : parent.width
        x: (from + to - width) / 2  // in the middle of the space beside the selection's panel
        y: 140
        width: said.implicitWidth + 2 * Look.margin
        height: 76
        radius: 38
        color: Qt.alpha(Look.ink, 0.8)
        opacity: 0
        visible: opacity > 0
        Label {
            id: said
            objectName: "_txtNotice"
            anchors.centerIn: parent
            color: Look.textOnColor
            font.weight: Look.heavy
        }
    }
    SelectionUI { id: selection; objectName: "_selection"; y: 140; room: palette.tabsTop - y - 8 }
    DetailUI { objectName: "_detail"; anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; margins: Look.gap } }
    SequentialAnimation {
        objectName: "Notice"
        PropertyAction { target: notice; property: "opacity"; value: 1 }
        PauseAnimation { duration: 3000 }
        NumberAnimation { target: notice; property: "opacity"; to: 0; duration: 300 }
    }
}
