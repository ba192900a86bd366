import QtQuick
import Orvanta

Item {
    width: 56
    height: 72
    PowerUpSlotUI { objectName: "_slotUI" }
    Rectangle {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        width: 32
        height: 28
        radius: 14
        color: Look.text
        Label { objectName: "_txtPowerUpLevel"; anchors.centerIn: parent; color: Look.textOnColor; font.pixelSize: 20 }
    }
}
