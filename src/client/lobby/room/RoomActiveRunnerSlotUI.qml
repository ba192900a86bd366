import QtQuick
import Orvanta

Item {
    id: slot
    property alias preferred: place.preferred
    implicitWidth: 150
    implicitHeight: 160

    ButtonArea {
        id: place
        objectName: "_btnPlace"
        anchors.fill: parent
        scale: hovered && !pressed ? 1.04 : 1
        Behavior on scale { NumberAnimation { duration: Look.instant; easing.type: Easing.OutBack } }
        Block {
            anchors.fill: parent
            color: place.interactable ? Look.field : "#8d87a6"
            pressed: place.pressed
            Item {
                x: 8
                y: 8
                width: parent.width - 16
                height: parent.height - 16
                clip: true
                Picture { objectName: "_imgPortrait"; anchors.horizontalCenter: parent.horizontalCenter; width: parent.height; height: parent.height }
            }
            Label {
                objectName: "_objEmpty"
                anchors.centerIn: parent
                text: "+"
                color: Look.textFaint
                font { pixelSize: 90; weight: Look.heavy }
            }
            Picture {
                objectName: "_objLock"
                anchors.centerIn: parent
                width: 64
                height: 64
                source: Qt.resolvedUrl("../stages/icons/lock.svg")
            }
        }
    }
}
