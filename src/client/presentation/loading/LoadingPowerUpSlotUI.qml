import QtQuick
import Orvanta

Item {
    width: 56
    height: 72
    Rectangle { width: 56; height: 56; radius: 14; color: Look.field }
    Picture { objectName: "_icon"; x: 3; y: 3; width: 50; height: 50 }
    Rectangle {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        width: 32
        height: 28
        radius: 14
        color: Look.text
        Label { objectName: "_txtPowerUpLevel"; anchors.centerIn: parent; color: Look.textOnColor; font.pixelSize: 20 }
    }
}
