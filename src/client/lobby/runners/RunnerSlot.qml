import QtQuick
import Orvanta

// A card with the runner's portrait. Runners that the player doesn't own are darkened, less so the closer the
// player is to getting them.
Item {
    id: slot
    readonly property bool locked: shade.visible

    implicitHeight: 208

    Item {  // the margins leave space for the badges at the card's edge
        anchors { fill: parent; margins: 11 }
        Rectangle {
            id: outline
            objectName: "_objOutlineFocused"
            anchors { fill: parent; margins: -9 }
            radius: Look.radius + 9
            color: Look.primary
        }
        ButtonArea {
            id: button
            objectName: "_btnSlot"
            preferred: outline.visible
            anchors.fill: parent
            scale: hovered && !pressed ? 1.03 : 1
            Behavior on scale { NumberAnimation { duration: Look.instant; easing.type: Easing.OutBack } }
            Block {
                anchors.fill: parent
                color: slot.locked ? "#8d87a6" : Look.panel
                pressed: button.pressed
                Item {
                    x: 8
                    y: 8
                    width: parent.width - 16
                    height: parent.height - 56
                    clip: true
                    Picture { objectName: "_imgPortrait"; y: -12; width: parent.width; height: parent.width * 1.25 }
                    Rectangle {
                        id: shade
                        objectName: "_disabledImage"
                        anchors.fill: parent
                        color: Qt.alpha(Look.ink, 0.72 - 0.5 * cost.share)
                    }
                    Rectangle {
                        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
                        height: 30
                        visible: unlockLevel.text !== ""
                        color: Qt.alpha(Look.ink, 0.62)
                        Label {
                            id: unlockLevel
                            objectName: "_unlockLevelText"
                            anchors { fill: parent; margins: 4 }
                            horizontalAlignment: Text.AlignHCenter
                            fontSizeMode: Text.HorizontalFit
                            minimumPixelSize: 12
                            color: Look.textOnColor
                            font { pixelSize: 20; weight: Look.heavy }
                        }
                    }
                }
                ProgressBar {  // shows how much of the cost the player has
                    id: cost
                    objectName: "_cardProgressBar"
                    anchors { bottom: parent.bottom; bottomMargin: 8; horizontalCenter: parent.horizontalCenter }
                    width: parent.width - 16
                    height: 34
                    // The bar is paler than the coin icon in front of it.
                    color: share >= 1 ? Look.good : Qt.tint(Look.gold, Qt.alpha(Look.panel, 0.5))
                    Row {
                        anchors.centerIn: parent
                        spacing: 6
                        Picture { objectName: "_currencyIcon"; width: 30; height: 30 }
                        Label { objectName: "_runnerCardText"; height: 30; font { pixelSize: 24; weight: Look.heavy } }
                    }
                }
            }
            Picture {
                x: -4
                y: -4
                width: 58
                height: 58
                visible: slot.locked
                source: Qt.resolvedUrl("../stages/icons/lock.svg")
            }
            Rectangle {
                objectName: "_runnerLevelPanel"
                x: -9
                y: -9
                width: 54
                height: 54
                radius: 27
                color: Look.secondary
                border { color: Look.panel; width: 4 }
                Label {
                    objectName: "_runnerLevelText"
                    anchors.centerIn: parent
                    color: Look.textOnColor
                    font { pixelSize: 28; weight: Look.heavy }
                }
            }
            Picture {
                objectName: "_objSelectedUI"
                anchors { right: parent.right; rightMargin: 4; bottom: parent.bottom; bottomMargin: 48 }
                width: 56
                height: 56
                source: Qt.resolvedUrl("../tasks/done.svg")
            }
            // The margin keeps the mark clear of the scroll bar.
            NewMark { objectName: "_mark"; anchors { right: parent.right; rightMargin: 8; top: parent.top; topMargin: -9 } }
        }
    }
}
