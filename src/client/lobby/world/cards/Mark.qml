import QtQuick
import Orvanta

// A short text on a coloured background.
Item {
    property alias text: label.text
    property alias color: back.color
    property alias textColor: label.color
    width: label.implicitWidth + 36
    height: 44
    Rectangle { id: back; anchors.fill: parent; radius: height / 2 }
    Label { id: label; anchors.centerIn: parent; font { pixelSize: Look.small; weight: Look.heavy } }
}
