import QtQuick
import Orvanta

// One of several options in a ToggleSet.
ToggleArea {
    id: tab
    property string text

    implicitWidth: label.implicitWidth + 2 * Look.margin
    implicitHeight: Look.touch
    opacity: interactable ? 1 : 0.4

    Rectangle {
        anchors.fill: parent
        radius: Look.radius
        color: Look.field
        visible: !tab.on
    }
    Block {
        anchors.fill: parent
        visible: tab.on
    }
    Label {
        id: label
        anchors.centerIn: parent
        anchors.verticalCenterOffset: tab.on ? -Look.depth / 2 : 0
        text: tab.text
        color: tab.on ? Look.textOnColor : Look.text
        font.weight: Look.heavy
    }
}
