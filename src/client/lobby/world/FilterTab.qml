import QtQuick
import Orvanta

ToggleArea {
    id: chip
    property string filter
    property string value
    property string text
    readonly property real corner: height / 2
    width: label.implicitWidth + 64
    height: 76
    Rectangle { anchors.fill: parent; radius: height / 2; color: chip.on ? Look.panel : Qt.alpha(Look.ink, chip.hovered ? 0.6 : 0.4) }
    Label { id: label; anchors.centerIn: parent; text: chip.text; color: chip.on ? Look.text : Look.textOnColor; font { pixelSize: 30; weight: Look.heavy } }
}
