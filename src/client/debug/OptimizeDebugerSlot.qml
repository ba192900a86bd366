import QtQuick
import Orvanta

Item {
    width: 700
    height: 48
    ButtonArea {
        objectName: "_button"
        anchors.fill: parent
        Rectangle { anchors.fill: parent; radius: 12; color: Look.field }
        Label { objectName: "_text"; x: Look.gap; height: parent.height; font.pixelSize: Look.small }
    }
}
