import QtQuick
import Orvanta

Item {
    id: letter
    property bool read: false
    property bool selected: false
    property bool claimable: false
    implicitHeight: 152  // includes the frame and the star

    ButtonArea {
        id: open
        objectName: "_btnSlot"
        anchors { fill: parent; margins: 10 }
        preferred: true
        Rectangle {  // frame of the open letter
            anchors { fill: parent; margins: -6 }
            radius: Look.radius + 6
            color: Look.secondary
            visible: letter.selected
        }
        Block {
            anchors.fill: parent
            color: letter.selected ? Look.panel : letter.read ? Look.field : Look.panel
            pressed: open.pressed

            Rectangle {  // mark of an unread letter
                x: 22
                anchors.verticalCenter: parent.verticalCenter
                width: 24
                height: 24
                radius: 12
                color: letter.read ? "transparent" : Look.primary
            }
            Column {
                anchors { left: parent.left; leftMargin: 66; right: reward.left; rightMargin: 16; verticalCenter: parent.verticalCenter }
                Label {
                    objectName: "_txtSubject"
                    width: parent.width
                    elide: Text.ElideRight
                    font.weight: letter.read ? Look.plain : Look.heavy
                }
                Item {
                    width: parent.width
                    height: 40
                    Label { objectName: "_txtSender"; height: parent.height; color: Look.textFaint; font.pixelSize: Look.small }
                    Label { objectName: "_txtExpireTime"; anchors.right: parent.right; height: parent.height; color: Look.textFaint; font.pixelSize: Look.small }
                }
            }
            Picture {
                id: reward
                objectName: "_imgRewardIcon"
                anchors { right: parent.right; rightMargin: 30; verticalCenter: parent.verticalCenter }
                width: 84
                height: 84
                opacity: letter.claimable ? 1 : 0.35
            }
            BigLabel {
                objectName: "_txtRewardCount"
                anchors { right: parent.right; rightMargin: 16; bottom: parent.bottom; bottomMargin: 8 }
                size: 30
                opacity: letter.claimable ? 1 : 0
            }
            Picture {
                anchors.centerIn: reward
                width: 60
                height: 60
                visible: !letter.claimable && reward.source != ""
                source: Qt.resolvedUrl("../tasks/done.svg")
            }
        }
    }
    Picture {
        objectName: "_objImportant"
        width: 52
        height: 52
        source: Qt.resolvedUrl("star.svg")
    }
}
