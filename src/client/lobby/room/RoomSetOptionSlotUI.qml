import QtQuick
import Orvanta

Item {
    implicitHeight: 64

    ButtonArea {
        id: slot
        objectName: "_btnSet"
        anchors.fill: parent
        Rectangle { anchors { fill: parent; rightMargin: 4 } radius: 18; color: slot.hovered ? Look.edge : Look.field }
        Label {
            objectName: "_textSetOptionName"
            x: 20
            height: parent.height
            width: parent.width - bonus.width - 50
            elide: Text.ElideRight
            font { pixelSize: Look.small; weight: Look.heavy }
        }
        Label {
            id: bonus
            objectName: "_textBonus"
            anchors { right: parent.right; rightMargin: 24 }
            height: parent.height
            color: Qt.darker(Look.good, 1.2)
            font { pixelSize: Look.small; weight: Look.heavy }
        }
    }
}
