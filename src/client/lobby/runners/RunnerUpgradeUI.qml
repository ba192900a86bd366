import QtQuick
import Orvanta

PopupFrame {
    id: popup
    dim.visible: false
    // Set by the C++ class.
    property bool countsUp: false     // whether numbers count up to their new value
    property bool affordable: false   // whether the player can pay for the next level

    component Number: Rectangle {  // the current value, and that of the next level
        id: number
        property real value
        property real next
        property real shown: value
        property int digits: 0
        property string name
        property string unit
        width: 216
        height: 128
        radius: Look.radius
        color: Look.field
        Behavior on shown { enabled: popup.countsUp; NumberAnimation { duration: 900; easing.type: Easing.OutCubic } }
        Label { x: 20; y: 8; height: 40; text: number.name; color: Look.textFaint; font { pixelSize: Look.small; weight: Look.heavy } }
        Row {
            x: 20
            y: 50
            height: 64
            spacing: 10
            Label {
                height: parent.height
                text: number.unit.replace("{0}", number.shown.toFixed(number.digits))
                color: number.shown === number.value ? Look.text : Look.good
                font { pixelSize: 40; weight: Look.heavy }
            }
            Label {
                height: parent.height
                visible: number.next !== number.value
                text: "→ " + number.next.toFixed(number.digits)
                color: Qt.darker(Look.good, 1.2)
                font { pixelSize: 28; weight: Look.heavy }
            }
        }
    }

    Row {
        spacing: Look.margin
        // The 3D model, which performs its skill.
        Item {
            width: 420
            height: 800
            Rectangle {
                anchors.fill: parent
                radius: Look.radius
                gradient: Gradient {
                    GradientStop { position: 0; color: Qt.lighter(Look.secondary, 1.5) }
                    GradientStop { position: 1; color: Look.secondary }
                }
            }
            BigLabel { objectName: "_heroNameText"; anchors.horizontalCenter: parent.horizontalCenter; y: 20; size: 56 }
            SkinPreviewRotator { objectName: "_model"; anchors { fill: parent; topMargin: 90; bottomMargin: 224 } }
            Rectangle {
                id: level
                anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 28 }
                width: 300
                height: 176
                radius: 40
                color: Look.panel
                Label {
                    objectName: "_levelText"
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 10
                    font { pixelSize: 42; weight: Look.heavy }
                }
                RunnerStarsIndicatorUI { objectName: "_stars"; anchors.horizontalCenter: parent.horizontalCenter; y: 66 }
                // One star for each upgrade of the skill.
                Row {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 110
                    spacing: 6
                    component Star: Picture { width: 52; height: 52; source: Qt.resolvedUrl("icons/star.svg") }
                    Star { objectName: "_layerSkillUpgradeStars" }
                    Star { objectName: "_layerSkillUpgradeStars" }
                    Star { objectName: "_layerSkillUpgradeStars" }
                    Star { objectName: "_layerSkillUpgradeStars" }
                }
            }
        }
        Column {
            width: 560
            spacing: 16
            Row {
                spacing: 20
                Picture { objectName: "_skillIconImage"; width: 96; height: 96 }
                Label { objectName: "_skillNameText"; height: 96; font { pixelSize: 48; weight: Look.heavy } }
            }
            Label { objectName: "_skillDescText"; width: parent.width; height: 92; wrapMode: Text.Wrap; font.pixelSize: 30; verticalAlignment: Text.AlignTop }
            Row {
                spacing: 16
                Number { objectName: "_life"; name: Words.skill_stat_runner_max_hp; unit: "{0}" }
                Number { objectName: "_skillCooldown"; width: 328; name: Words.runner_skill_every; digits: 2; unit: Words.runner_seconds }
            }
            Column {
                objectName: "_stats"
                spacing: 8
                Repeater {
                    model: 6
                    RunnerStat { objectName: "_slotUIList" }
                }
            }
        }
        Item {
            width: 440
            height: 800
            Label { text: Words.runner_levels; height: Look.touch; font.weight: Look.heavy }
            ScrollArea {
                objectName: "_descriptionUIs"
                property real contentSpace: 8
                property real roomBeside: 24
                y: Look.touch + 10
                width: parent.width + roomBeside
                height: 800 - y - 150
            }
            ButtonArea {
                id: upgrade
                objectName: "_btnUpgrade"
                preferred: true
                anchors.bottom: parent.bottom
                width: parent.width
                height: 130
                opacity: interactable ? 1 : 0.55
                Block {
                    anchors.fill: parent
                    color: !upgrade.interactable ? Look.edge : popup.affordable ? Look.good : Look.secondary
                    pressed: upgrade.pressed
                    Column {
                        anchors.centerIn: parent
                        Label {
                            objectName: "_upgradeText"
                            anchors.horizontalCenter: parent.horizontalCenter
                            color: Look.textOnColor
                            font { pixelSize: 42; weight: Look.heavy }
                        }
                        Row {
                            objectName: "_cost"
                            anchors.horizontalCenter: parent.horizontalCenter
                            spacing: 8
                            Picture { width: 42; height: 42; source: Qt.resolvedUrl("../../hud/icons/super_coin.svg") }
                            Label {
                                objectName: "_costText"
                                height: 42
                                color: popup.affordable ? Look.textOnColor : Look.gold
                                font { pixelSize: 32; weight: Look.heavy }
                            }
                        }
                    }
                }
            }
        }
    }
    CloseButton { objectName: "_btnClose"; parent: popup.panel }
    // Hides the lobby's stage, where another model of the runner moves.
    LobbyBackground { parent: popup; z: -1 }
    SequentialAnimation {
        objectName: "Upgraded"
        NumberAnimation { target: level; property: "scale"; to: 1.35; duration: 120; easing.type: Easing.OutCubic }
        NumberAnimation { target: level; property: "scale"; to: 1; duration: 420; easing.type: Easing.OutBack }
    }
}
