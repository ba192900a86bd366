import QtQuick
import Orvanta

Item {
    implicitWidth: 274
    Rectangle { anchors.fill: parent; radius: Look.radius; color: Look.field }
    ContentSlotUI { objectName: "_contentSlotUI"; anchors.horizontalCenter: parent.horizontalCenter; y: 40; width: 170; height: 170 }
    ButtonArea {
        id: watch
        objectName: "_btnShowAd"
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 18 }
        height: Look.touch
        opacity: interactable ? 1 : 0.4
        Block {
            anchors.fill: parent
            color: Look.primary
            pressed: watch.pressed
            Label { objectName: "_txtAdsButton"; anchors.centerIn: parent; color: Look.textOnColor; font.weight: Look.heavy }
        }
    }
}
