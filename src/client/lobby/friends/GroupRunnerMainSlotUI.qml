import QtQuick
import Orvanta

Item {
    id: slot
    property bool online: false  // whether this is a friend who is online; set by the C++ class
    implicitHeight: 120

    Rectangle { anchors.fill: parent; radius: Look.radius; color: Look.field }
    Rectangle {
        x: Look.gap
        anchors.verticalCenter: parent.verticalCenter
        width: 28
        height: 28
        radius: 14
        color: slot.online ? Look.good : Look.edge
    }
    Column {
        anchors { left: parent.left; leftMargin: 76; right: buttons.left; rightMargin: Look.gap; verticalCenter: parent.verticalCenter }
        RunnerTag { width: parent.width }
        Label {
            objectName: "_groupSlotStatus"
            color: slot.online ? Qt.darker(Look.good, 1.35) : Look.textFaint
            font { pixelSize: Look.small; weight: Look.heavy }
        }
    }
    Row {
        id: buttons
        anchors { right: parent.right; rightMargin: 16; verticalCenter: parent.verticalCenter; verticalCenterOffset: -4 }
        spacing: 14
        PushButton { objectName: "_groupSlotRequest"; implicitHeight: 80; width: 280; text: Words.friends_request; color: Look.primary }
        PushButton { objectName: "_groupSlotInvite"; implicitHeight: 80; width: 280; text: Words.friends_invite }
        Item {
            objectName: "_groupSlotSend"
            width: 280
            height: 80
            Label { anchors.centerIn: parent; text: Words.friends_sent; color: Look.textFaint; font.weight: Look.heavy }
        }
        RoundButton { objectName: "_groupSlotRemove"; implicitWidth: 80; implicitHeight: 80; color: Look.panel; icon: Qt.resolvedUrl("../mail/bin.svg") }
    }
}
