import QtQuick
import Orvanta

// A list of maps, with texts for an empty and a loading list.
Item {
    id: tab
    property string nothing: Words.world_nothing  // the text for an empty list
    property string card: "MapSlotUI"
    property real margin: 410  // the space to the left of the list
    property real begin: 280  // the space above the list
    anchors.fill: parent

    ScrollArea {
        objectName: "_scroll"
        property string card: tab.card
        property int slotsPerLine: tab.margin < 400 ? 4 : 3
        property real contentSpace: 22
        property real roomBeside: 24
        x: tab.margin
        y: tab.begin
        width: parent.width - x - Look.margin + roomBeside
        height: parent.height - y
    }
    Label {
        objectName: "_emptyListText"
        visible: false
        x: tab.margin
        y: tab.begin + 160
        width: parent.width - x - Look.margin
        horizontalAlignment: Text.AlignHCenter
        text: tab.nothing
        color: Look.textOnColor
        font { pixelSize: Look.title; weight: Look.heavy }
    }
    // Appears after a short delay, so that it doesn't flash if the list loads fast.
    Item {
        id: loading
        objectName: "_layerLoadingPanel"
        visible: false
        opacity: 0
        x: tab.margin
        y: tab.begin + 160
        width: parent.width - x - Look.margin
        height: 120
        onVisibleChanged: visible ? appear.restart() : appear.stop()
        SequentialAnimation {
            id: appear
            PropertyAction { target: loading; property: "opacity"; value: 0 }
            PauseAnimation { duration: 300 }
            NumberAnimation { target: loading; property: "opacity"; to: 1; duration: Look.screen }
        }
        Rectangle {
            anchors.centerIn: parent
            width: words.implicitWidth + 100
            height: 110
            radius: 55
            color: Look.ink
            opacity: 0.8
        }
        Label { id: words; anchors.centerIn: parent; text: Words.world_loading; color: Look.textOnColor; font.weight: Look.heavy }
    }
}
