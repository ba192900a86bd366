import QtQuick
import Orvanta

Item {
    implicitHeight: 120

    Rectangle { anchors.fill: parent; radius: Look.radius; color: Look.field }
    Column {
        anchors { left: parent.left; leftMargin: 32; right: buttons.left; rightMargin: Look.gap; verticalCenter: parent.verticalCenter }
        RunnerTag { width: parent.width }
        Label { objectName: "_groupSlotStatus"; color: Look.textFaint; font.pixelSize: Look.small }
    }
    Row {
        id: buttons
        anchors { right: parent.right; rightMargin: 16; verticalCenter: parent.verticalCenter; verticalCenterOffset: -4 }
        spacing: 14
        PushButton { objectName: "_groupSlotCancel"; implicitHeight: 80; width: 240; text: Words.friends_decline }
        PushButton { objectName: "_groupSlotConfirm"; implicitHeight: 80; width: 240; text: Words.friends_accept; color: Look.primary }
    }
}
