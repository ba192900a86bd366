import QtQuick
import Orvanta

Item {
    id: list
    property bool covered: false  // whether the menu of an equipped item covers the first line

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
        property real contentSpace: -16  // negative, because slots include free space around their cards
        property real roomBelow: 226  // for the menus of the last items
        x: -16
        y: 56
        width: parent.width + 32
        height: parent.height - y
    }
}
