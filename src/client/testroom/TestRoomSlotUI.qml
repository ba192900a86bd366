import QtQuick
import Orvanta

Item {
    implicitHeight: 56
    ButtonArea {
        objectName: "_button"
        anchors.fill: parent
        Rectangle { anchors.fill: parent; radius: 14; color: Look.field }
        Label {
            objectName: "_name"
            anchors { fill: parent; leftMargin: Look.gap; rightMargin: Look.gap }
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 14
            font.pixelSize: Look.small
        }
    }
}
