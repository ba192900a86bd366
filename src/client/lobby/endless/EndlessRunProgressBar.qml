import QtQuick
import Orvanta

Row {
    Repeater {
        model: 7
        Item {
            id: slot
            required property int index
            readonly property bool isNow: shows === 4
            property int shows: 0  // see EndlessRunMapSlot
            objectName: "_mapSlots"
            width: shows > 0 ? 200 : 0
            height: 170
            opacity: shows > 0 ? 1 : 0
            Behavior on width { NumberAnimation { duration: Look.screen } }

            Rectangle {  // the way from the last one
                visible: slot.shows > 1 && slot.index > 0
                x: -40
                anchors.verticalCenter: parent.verticalCenter
                width: 70
                height: 22
                color: Look.panel
            }
            Rectangle {  // where he is glows
                anchors.centerIn: parent
                width: 194
                height: 194
                radius: width / 2
                visible: slot.isNow
                color: Look.gold
                SequentialAnimation on scale {
                    running: slot.isNow
                    loops: Animation.Infinite
                    NumberAnimation { from: 0.92; to: 1.06; duration: 700; easing.type: Easing.InOutSine }
                    NumberAnimation { from: 1.06; to: 0.92; duration: 700; easing.type: Easing.InOutSine }
                }
            }
            Rectangle {
                anchors.centerIn: parent
                width: 154
                height: 154
                radius: width / 2
                color: [Look.panel, Look.zuziru, Look.good, Look.edge, Look.panel][slot.shows]
                border { color: slot.isNow ? Look.primary : Look.panel; width: 10 }
                Picture {
                    anchors { fill: parent; margins: 34 }
                    source: slot.shows > 0 ? Qt.resolvedUrl("icons/" + ["", "portal", "cleared", "skipped", "running"][slot.shows] + ".svg") : ""
                }
            }
        }
    }
}
