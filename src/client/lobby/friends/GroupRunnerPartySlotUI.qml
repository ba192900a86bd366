import QtQuick
import Orvanta

Item {
    id: slot
    property bool highlighted: false  // set by the C++ class
    implicitHeight: 120

    Rectangle { anchors.fill: parent; radius: Look.radius; color: Look.field }
    Rectangle {
        x: Look.gap
        anchors.verticalCenter: parent.verticalCenter
        width: 28
        height: 28
        radius: 14
        color: slot.highlighted ? Look.good : Look.edge
    }
    Column {
        anchors { left: parent.left; leftMargin: 76; right: invite.left; rightMargin: Look.gap; verticalCenter: parent.verticalCenter }
        RunnerTag { width: parent.width }
        Label {
            objectName: "_groupSlotStatus"
            color: slot.highlighted ? Qt.darker(Look.good, 1.35) : Look.textFaint
            font { pixelSize: Look.small; weight: Look.heavy }
        }
    }
    PushButton {
        id: invite
        objectName: "_groupSlotInvite"
        anchors { right: parent.right; rightMargin: 16; verticalCenter: parent.verticalCenter; verticalCenterOffset: -4 }
        implicitHeight: 80
        width: 240
        text: Words.friends_invite
    }
}
