import QtQuick
import Orvanta

// The runner stands on the lobby's 3D stage in the middle. The lists and panels are around him.
ScreenFrame {
    id: screen
    takesKeys: true
    property var runnerGalleryData: ({ cameraPosition: [0, 1.66, -6.4], cameraRotation: [3, 0, 0], isRunnerFocused: true,
                                       zoomInLimit: [0, 1.5, -4.6], zoomOutLimit: [0, 1.75, -8] })

    RunnersBackground { objectName: "_background"; anchors { left: parent.left; right: parent.right; top: parent.top } height: 700 }
    LobbyHeader { closeName: "_btnRunnersBack"; title: Words.lobby_runners }
    ScrollArea {
        id: list
        objectName: "_runnerListUI"
        property int slotsPerLine: 2
        property real stagger: 0.5
        property real contentSpace: 0
        property real roomBeside: 14
        x: Look.margin - 11
        y: 150
        width: 426 + roomBeside
        height: parent.height - y
    }

    // The runner's name, above the model.
    Column {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 36
        BigLabel { objectName: "_heroName"; anchors.horizontalCenter: parent.horizontalCenter; size: 76 }
        BigLabel { objectName: "_heroNickname"; anchors.horizontalCenter: parent.horizontalCenter; size: 38; color: Look.gold }
    }
    Picture {
        objectName: "_runnerImage"
        visible: false
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 250 }
        width: 400
        height: 500
        Panel { z: -1; anchors { fill: parent; margins: -16 } }
    }
    PictureToggle {
        objectName: "_toggleShowRunnerImg"
        anchors { right: panel.left; rightMargin: Look.margin; top: panel.top }
    }
    ScrollArea {  // the runner's skins
        objectName: "_skinUI"
        property int slotsPerLine: 1
        property real contentSpace: 0
        horizontal: true
        vertical: false
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: Look.margin - 12 }
        width: 4 * 166
        height: 196
    }

    Panel {
        id: panel
        anchors { right: parent.right; rightMargin: Look.margin; top: parent.top; topMargin: 170 }
        width: 490
        height: facts.height + 60
        Column {
            id: facts
            x: 30
            y: 30
            spacing: 22
            RunnerUpgradeBasicUI { objectName: "_runnerUpgradeBasicUI" }
            ButtonArea {
                id: skill
                objectName: "_btnSkillInfo"
                width: 430
                height: 110
                Block {
                    anchors.fill: parent
                    color: Look.field
                    pressed: skill.pressed
                    Picture { objectName: "_runnerSkillImage"; x: 12; y: 8; width: 84; height: 84 }
                    Label { objectName: "_skillName"; x: 112; height: parent.height; font { pixelSize: 34; weight: Look.heavy } }
                    Label {
                        anchors { right: parent.right; rightMargin: 20 }
                        height: parent.height
                        text: "›"
                        color: Look.textFaint
                        font { pixelSize: 60; weight: Look.heavy }
                    }
                }
            }
            PushButton {
                objectName: "_btnRankUp"
                width: 430
                text: Words.ui_upgrade_button
                color: mark.visible ? Look.good : Look.secondary
                NewMark { id: mark; objectName: "_rankUpMark"; anchors { right: parent.right; top: parent.top; margins: -10 } }
            }
            MasteryInfoUI { objectName: "_masteryInfoUI"; width: 430 }
            Label {
                objectName: "_cards"
                width: 430
                wrapMode: Text.Wrap
                color: Look.textFaint
                font.pixelSize: 28
            }
        }
    }
    ButtonArea {
        id: select
        objectName: "_btnRunnersSelect"
        property real chosen: 0  // set by the C++ class
        anchors { right: parent.right; bottom: parent.bottom; margins: Look.margin }
        width: 490
        height: 140
        Block {
            anchors.fill: parent
            color: select.chosen ? Look.good : !select.interactable ? Look.edge : select.hovered ? Qt.lighter(Look.primary, 1.08) : Look.primary
            pressed: select.pressed
            radius: 32
            depth: 14
            Row {
                anchors.centerIn: parent
                spacing: 16
                Label { objectName: "_selectBtnText"; height: 80; color: Look.textOnColor; font { pixelSize: 56; weight: Look.heavy } }
                Picture { objectName: "_priceIcon"; width: 64; height: 80 }
                Label { objectName: "_priceText"; height: 80; color: Look.textOnColor; font { pixelSize: 48; weight: Look.heavy } }
            }
        }
    }
}
