import QtQuick
import Orvanta

Item {
    id: card
    width: 340
    height: 850

    ButtonArea {
        id: button
        objectName: "_btnSlot"
        width: parent.width
        height: 720
        preferred: chosen.visible
        scale: hovered && !pressed ? 1.03 : 1
        Behavior on scale { NumberAnimation { duration: Look.instant; easing.type: Easing.OutBack } }
        Block {
            anchors.fill: parent
            color: chosen.visible ? Look.gold : Look.panel
            pressed: button.pressed
            radius: 36
            depth: 16
            Picture {
                objectName: "_imgBg"
                x: 14
                y: 14
                width: parent.width - 28
                height: 238
                fillMode: Image.PreserveAspectCrop
                Rectangle {  // covers the corners, so that they look round
                    anchors { fill: parent; margins: -11 }
                    radius: 36
                    color: "transparent"
                    border { color: chosen.visible ? Look.gold : Look.panel; width: 12 }
                }
            }
            Label {
                objectName: "_txtTitle"
                x: 20
                y: 266
                width: parent.width - 40
                height: 64
                horizontalAlignment: Text.AlignHCenter
                font { pixelSize: 46; weight: Look.heavy }
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 28
            }
            Label {
                objectName: "_txtRules"
                x: 24
                y: 346
                width: parent.width - 48
                height: 200
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.Wrap
            }
            Label {
                objectName: "_txtPlayerCount"
                x: 20
                y: 560
                width: parent.width - 40
                height: 120
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.Wrap
                color: chosen.visible ? Look.text : Look.textFaint
                font.pixelSize: 28
            }
        }
    }
    RoundButton {
        objectName: "_btnHelp"
        // Stands below the card, so that the arrow keys can reach it.
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom }
        icon: Qt.resolvedUrl("icons/help.svg")
    }
    Picture {
        id: chosen
        objectName: "_selectedRoot"
        anchors { right: parent.right; top: parent.top; margins: -18 }
        width: 92
        height: 92
        source: Qt.resolvedUrl("icons/chosen.svg")
    }
}
