import QtQuick
import Orvanta

Item {
    id: slot
    property real rarity: 1  // set by the C++ class
    readonly property bool worn: mark.visible
    implicitWidth: 166  // the size along the list's scroll direction

    ButtonArea {
        id: button
        objectName: "_btnSkin"
        preferred: slot.worn
        anchors { fill: parent; margins: 12 }
        scale: hovered && !pressed ? 1.03 : 1
        Behavior on scale { NumberAnimation { duration: Look.instant; easing.type: Easing.OutBack } }
        Block {
            anchors.fill: parent
            color: slot.worn ? Look.primary : Look.rarities[slot.rarity - 1]
            pressed: button.pressed
            Item {
                x: 8
                y: 8
                width: parent.width - 16
                height: parent.height - 52
                clip: true
                Picture { objectName: "_skinImage"; y: -4; width: parent.width; height: parent.width * 1.25 }
                Rectangle {
                    objectName: "_locked"
                    anchors.fill: parent
                    color: Qt.alpha(Look.ink, 0.35)
                    Picture {
                        anchors { left: parent.left; top: parent.top }
                        width: 46
                        height: 46
                        source: Qt.resolvedUrl("../stages/icons/lock.svg")
                    }
                }
            }
            Label {
                objectName: "_skinName"
                anchors { bottom: parent.bottom; bottomMargin: 4; horizontalCenter: parent.horizontalCenter }
                width: parent.width - 12
                height: 40
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 14
                color: Look.textOnColor
                style: Text.Outline
                styleColor: Look.ink
                font { pixelSize: 24; weight: Look.heavy }
            }
        }
        Picture {
            id: mark
            objectName: "_skinSelect"
            anchors { right: parent.right; top: parent.top; margins: -10 }
            width: 56
            height: 56
            source: Qt.resolvedUrl("../tasks/done.svg")
        }
    }
}
