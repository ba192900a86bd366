import QtQuick
import Orvanta

// One of several choices in a ToggleSet.
ToggleArea {
    id: tab
    property string text

    implicitWidth: label.implicitWidth + 2 * Look.margin
    implicitHeight: Look.touch
    opacity: interactable ? 1 : 0.4

    Rectangle {
        anchors.fill: parent
        radius: Look.radius
        color: tab.on ? Look.secondary : Look.field
    }
    Label {
        id: label
        anchors.centerIn: parent
        text: tab.text
        color: tab.on ? Look.textOnColor : Look.text
    }
}
