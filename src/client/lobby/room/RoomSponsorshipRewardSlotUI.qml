import QtQuick
import Orvanta

Item {
    id: slot
    implicitWidth: 210
    implicitHeight: 250
    Rectangle { anchors.fill: parent; radius: Look.radius; color: pale.visible ? Look.field : "#d8f5e4" }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 14
        spacing: 8
        Picture { width: 44; height: 44; source: Qt.resolvedUrl("icons/cosy.svg") }
        Label { objectName: "_textUnlockValue"; height: 44; font { pixelSize: 34; weight: Look.heavy } }
    }
    Row {
        anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.verticalCenter; verticalCenterOffset: 28 }
        spacing: 8
        opacity: pale.visible ? 0.5 : 1
        ContentSlotUI { objectName: "_subRewardSlots"; width: 92; height: 92 }
        ContentSlotUI { objectName: "_subRewardSlots"; width: 92; height: 92 }
    }
    Item { id: pale; objectName: "_panelDeactive" }
}
