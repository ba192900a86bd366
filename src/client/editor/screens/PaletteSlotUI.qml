import QtQuick
import Orvanta

Item {
    id: slot
    property bool taken: false

    implicitWidth: 168
    implicitHeight: 168

    ButtonArea {
        id: button
        objectName: "_button"
        anchors.fill: parent
        Block {
            anchors.fill: parent
            radius: Look.radius
            color: slot.taken ? Look.primary : Look.panel
            pressed: button.pressed
        }
        Picture { objectName: "_icon"; x: 34; y: 8; width: 100; height: 100 }
        Label {
            objectName: "_name"
            anchors { left: parent.left; right: parent.right; bottom: parent.bottom; margins: 8; bottomMargin: 16 }
            horizontalAlignment: Text.AlignHCenter
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 16
            color: slot.taken ? Look.textOnColor : Look.text
            font { pixelSize: 24; weight: Look.heavy }
        }
    }
}
