import QtQuick
import Orvanta

Item {
    id: list
    property bool covered: false  // its first line, by the menu of an item above

    Label {
        id: name
        objectName: "_textFocusedItemName"
        width: Math.min(implicitWidth, 460)
        height: 60
        color: Look.textOnColor
        font { pixelSize: 44; weight: Look.heavy }
    }
    Label {
        objectName: "_textFocusedItemDesc"
        anchors { left: name.right; leftMargin: Look.gap; right: parent.right }
        height: 60
        color: Look.textOnColor
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 24
    }
    Label {
        visible: name.text === "" && !list.covered
        height: 60
        text: Words.deck_hint
        color: Look.textOnColor
    }
    ScrollArea {
        objectName: "_scroll"
        property int slotsPerLine: 8
        property real contentSpace: -16  // slots have some room around their cards
        property real roomBelow: 226  // for the menu of the last ones
        x: -16
        y: 56
        width: parent.width + 32
        height: parent.height - y
    }
}
