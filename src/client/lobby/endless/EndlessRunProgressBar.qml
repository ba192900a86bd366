import QtQuick
import Orvanta

Row {
    Repeater {
        model: 7
        Item {
            id: slot
            required property int index
            readonly property bool isCurrent: shows === 4  // InProgress
            readonly property bool isMap: shows > 1  // Cleared, Skipped or InProgress
            property int shows: 0  // a value of the C++ enum EndlessRunMapSlot
            objectName: "_mapSlots"
            width: isCurrent ? 530 : shows > 0 ? 220 : 0
            height: 310
            opacity: shows > 0 ? 1 : 0
            Behavior on width { NumberAnimation { duration: Look.screen } }

            Rectangle {  // connection to the previous map
                visible: slot.isMap && slot.index > 0
                x: -30
                anchors.verticalCenter: parent.verticalCenter
                width: 60
                height: 22
                color: Look.panel
            }
            Rectangle {  // glow around the current map
                anchors { fill: card; margins: -14 }
                radius: 48
                visible: slot.isCurrent
                color: Look.gold
                SequentialAnimation on scale {
                    running: slot.isCurrent
                    loops: Animation.Infinite
                    NumberAnimation { from: 0.97; to: 1.01; duration: 700; easing.type: Easing.InOutSine }
                    NumberAnimation { from: 1.01; to: 0.97; duration: 700; easing.type: Easing.InOutSine }
                }
            }
            Rectangle {  // frame of the map's picture
                id: card
                anchors.centerIn: parent
                width: slot.isCurrent ? 490 : 190
                height: slot.isCurrent ? 290 : 130
                radius: 36
                color: Look.panel
                visible: slot.isMap
                MapThumbnailUI { objectName: "_pictures"; anchors { fill: parent; margins: 10 } }
            }
            Rectangle {
                anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: slot.isMap ? card.bottom : parent.verticalCenter }
                width: slot.isMap ? 76 : 154
                height: width
                radius: width / 2
                visible: !slot.isCurrent
                color: [Look.panel, Look.zuziru, Look.good, Look.edge, Look.panel][slot.shows]
                border { color: Look.panel; width: slot.isMap ? 6 : 10 }
                Picture {
                    anchors { fill: parent; margins: parent.width / 4.5 }
                    source: slot.shows > 0 ? Qt.resolvedUrl("icons/" + ["", "portal", "cleared", "skipped", "running"][slot.shows] + ".svg") : ""
                }
            }
        }
    }
}
