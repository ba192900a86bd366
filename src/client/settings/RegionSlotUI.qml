import QtQuick
import Orvanta

Item {
    id: region
    property bool selected: false
    implicitHeight: Look.touch + Look.depth

    ButtonArea {
        id: choice
        objectName: "_toggleSlot"
        width: parent.width
        height: Look.touch
        Block {
            anchors.fill: parent
            color: region.selected ? Look.secondary : Look.field
            pressed: choice.pressed
            Label {
                objectName: "_txtRegionName"
                anchors.centerIn: parent
                color: region.selected ? Look.textOnColor : Look.text
                font.weight: Look.heavy
            }
        }
    }
}
