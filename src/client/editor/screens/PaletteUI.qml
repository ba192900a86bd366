import QtQuick
import Orvanta

Item {
    id: palette
    readonly property real tabsTop: y + categories.y
    property Item above  // the item that the up key reaches from here

    component CategoryTab: ToggleArea {
        id: tab
        property string key
        property string text
        objectName: "_tabs"
        width: 152  // the width of the pieces below, so that the up key leads from these to a tab
        height: 84
        group: categories
        Block {
            anchors.fill: parent
            radius: 20
            depth: 8
            color: tab.on ? Look.primary : Look.secondary
            pressed: tab.pressed
            Label {
                anchors { fill: parent; margins: 6 }
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 14
                text: tab.text
                color: Look.textOnColor
                font { pixelSize: 24; weight: Look.heavy }
            }
        }
    }

    // These take presses between the palette's buttons, which would build on the map behind them.
    TouchArea {
        visible: categories.visible
        anchors { left: categories.left; right: categories.right; top: categories.top; bottom: pieces.top }
        anchors.rightMargin: -20  // covers the smallest gap to the recent pieces
    }
    TouchArea { anchors { left: recent.left; right: recent.right; top: recent.top; bottom: pieces.top } }

    ToggleSet {
        id: categories
        objectName: "_categories"
        width: 962
        height: 84
        anchors { left: parent.left; bottom: parent.bottom; bottomMargin: 168 }
        Row {
            spacing: 10
            CategoryTab { key: "Motion"; text: Words.editor_tab_motion }
            CategoryTab { key: "Dangers"; text: Words.editor_tab_dangers }
            CategoryTab { key: "Treats"; text: Words.editor_tab_treats }
            CategoryTab { key: "Blocks"; text: Words.editor_tab_blocks }
            CategoryTab { key: "Switches"; text: Words.editor_tab_switches }
            CategoryTab { key: "Course"; text: Words.editor_tab_course }
        }
    }
    ScrollArea {
        id: recent
        objectName: "_recent"
        property real contentSpace: 12
        anchors { right: parent.right; bottom: parent.bottom; bottomMargin: 168 }
        property real count: 0
        // Beside the categories. Each slot takes 96, including the space to the next one.
        width: Math.min(parent.width - 982, 96 * count - 12)
        height: 84
        horizontal: true
        vertical: false
    }
    ScrollArea {
        id: pieces
        objectName: "_pieces"
        property real contentSpace: 10
        property real count: 0
        anchors { left: parent.left; bottom: parent.bottom }
        // Each slot takes 162, including the space to the next one. Presses beside the last piece go to the map.
        width: Math.min(parent.width, 162 * count - 10)
        height: 156
        horizontal: true
        vertical: false
    }

    Rectangle {
        id: help
        anchors { left: parent.left; bottom: parent.bottom; bottomMargin: 264 }
        width: text.implicitWidth + 2 * Look.gap
        height: 56
        radius: 28
        color: Qt.alpha(Look.ink, 0.8)
        opacity: 0
        visible: opacity > 0
        Label {
            id: text
            objectName: "_txtHelp"
            anchors.centerIn: parent
            color: Look.textOnColor
            font.pixelSize: Look.small
        }
    }
    NumberAnimation { objectName: "HelpEnds"; target: help; property: "opacity"; to: 0; duration: 150 }
    SequentialAnimation {
        objectName: "Help"
        PropertyAction { target: help; property: "opacity"; value: 1 }
        PauseAnimation { duration: 4000 }
        NumberAnimation { target: help; property: "opacity"; to: 0; duration: 300 }
    }
}
