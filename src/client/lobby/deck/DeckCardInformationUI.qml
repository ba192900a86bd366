import QtQuick
import Orvanta

ScreenFrame {
    id: screen
    property bool showsInfo: true
    takesKeys: true

    PopupCloser {
        Dim {
            readonly property bool isCovered: screen.opacity === 1 && panel.scale >= 1
            hole: isCovered ? Qt.rect(panel.x + 24, panel.y + 24, panel.width - 48, panel.height - 48) : Qt.rect(0, 0, 0, 0)
        }
    }
    Panel {
        id: panel
        anchors.centerIn: parent
        width: 1560
        height: 710
        scale: screen.shown ? 1 : 0.9
        Behavior on scale { NumberAnimation { duration: Look.screen; easing.type: Easing.OutBack } }

        ItemClip {
            id: stage
            objectName: "_videoParent"
            x: 20
            y: 20
            width: screen.showsInfo ? 680 : parent.width - 40
            height: screen.showsInfo ? 510 : parent.height - 40
            playing: screen.shown
            Behavior on width { NumberAnimation { duration: Look.screen; easing.type: Easing.OutCubic } }
            Behavior on height { NumberAnimation { duration: Look.screen; easing.type: Easing.OutCubic } }
        }
        ToggleArea {
            id: hide
            objectName: "_toggleHideInfo"
            readonly property real corner: height / 2
            anchors { right: stage.right; bottom: stage.bottom; margins: 20 }
            width: 84
            height: 84
            Block {
                anchors.fill: parent
                radius: 42
                color: hide.hovered ? Qt.lighter(Look.secondary, 1.08) : Look.secondary
                pressed: hide.pressed
                Picture { anchors.centerIn: parent; width: 44; height: 44; source: Qt.resolvedUrl(hide.on ? "icons/smaller.svg" : "icons/larger.svg") }
            }
        }

        Label {
            objectName: "_itemDescText"
            visible: screen.showsInfo
            x: 40
            y: 552
            width: 650
            wrapMode: Text.Wrap
            font.pixelSize: 36
        }
        Item {
            id: info
            x: 744
            y: 34
            width: 776
            height: parent.height - 74
            visible: screen.showsInfo
            Label {
                objectName: "_itemNameText"
                width: parent.width - 100
                height: 64
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 30
                font { pixelSize: Look.title; weight: Look.heavy }
            }
            Label { objectName: "_itemKindText"; y: 64; height: 44; color: Look.textFaint }
            Item {
                id: face
                y: 140
                width: 216
                height: 270
                DeckItemInfoUI { objectName: "_itemInfoUI" }
                Label {
                    objectName: "_itemStateText"
                    x: 14
                    y: 170
                    width: parent.width - 28
                    height: 40
                    horizontalAlignment: Text.AlignHCenter
                    font { pixelSize: 26; weight: Look.heavy }
                    fontSizeMode: Text.HorizontalFit
                    minimumPixelSize: 18
                }
            }
            SkillViewStatListUI { objectName: "_skillViewStatListUI"; x: 244; y: 140 }
            Label {
                objectName: "_upgradeHintText"
                anchors { right: parent.right; bottom: buttons.top; bottomMargin: 10 }
                color: Look.textFaint
                font.pixelSize: Look.small
            }
            Row {
                id: buttons
                anchors { right: parent.right; bottom: parent.bottom }
                spacing: Look.gap
                ButtonArea {
                    id: upgrade
                    preferred: interactable && !equip.interactable
                    objectName: "_btnUpgrade"
                    width: 380
                    height: Look.touch
                    opacity: interactable ? 1 : 0.4
                    Block {
                        anchors.fill: parent
                        color: upgrade.hovered ? Qt.lighter(Look.good, 1.08) : Look.good
                        pressed: upgrade.pressed
                        Row {
                            anchors.centerIn: parent
                            spacing: 12
                            Label { height: 60; text: Words.deck_upgrade; color: Look.textOnColor; font.weight: Look.heavy }
                            Picture { objectName: "_upgradeGoldIcon"; width: 48; height: 60 }
                            Label { objectName: "_upgradeGoldText"; height: 60; color: Look.textOnColor; font.weight: Look.heavy }
                        }
                    }
                }
                PushButton { id: equip; objectName: "_btnEquip"; preferred: true; color: Look.primary; width: 280 }
            }
        }
        CloseButton { objectName: "_btnClose" }

        Rectangle {  // spreads around the card after an upgrade
            id: ring
            parent: info
            x: face.x
            y: face.y
            width: face.width
            height: face.height
            radius: 26
            opacity: 0
            visible: opacity > 0
            color: "transparent"
            border { color: Look.gold; width: 18 }
        }
        SequentialAnimation {
            objectName: "Upgrade"
            ParallelAnimation {
                NumberAnimation { target: ring; property: "scale"; from: 0.9; to: 1.6; duration: 600; easing.type: Easing.OutCubic }
                NumberAnimation { target: ring; property: "opacity"; from: 1; to: 0; duration: 600 }
                SequentialAnimation {
                    NumberAnimation { target: face; property: "scale"; to: 1.22; duration: 120; easing.type: Easing.OutCubic }
                    NumberAnimation { target: face; property: "scale"; to: 1; duration: 420; easing.type: Easing.OutBack }
                }
            }
        }
    }
}
