import QtQuick
import Orvanta

// Hides the lobby behind a background in the colour of the current box's rarity.
ScreenFrame {
    id: stage
    // Set by the C++ class.
    property real rarity: 1        // the rarity of the box
    property real rewardRarity: 1  // the rarity of the reward that has just come out of the box
    property real rolls: 0         // how often the player can roll the current box
    property real rollsLeft: 0
    // How many different rewards the summary at the end shows, and how many boxes they were in.
    property real rewards: 0
    property real boxes: 0
    readonly property real ground: 290  // the space below the box
    property color tint: Look.rarities[stage.rarity - 1]
    Behavior on tint { ColorAnimation { duration: 260 } }

    MenuArea { open: stage.shown; pause: 0.3; onCloseRequested: stage.Game.call("Back") }

    Item {
        id: room
        anchors.fill: parent
        LobbyBackground { color: Qt.darker(stage.tint, 1.25) }
        Image {
            anchors { horizontalCenter: parent.horizontalCenter; verticalCenter: parent.bottom; verticalCenterOffset: -stage.ground - 190 }
            source: "rays.svg"
            sourceSize: Qt.size(1000, 1000)
            RotationAnimation on rotation { running: stage.shown; from: 0; to: 360; duration: 40000; loops: Animation.Infinite }
        }
        // Darkens the background while the box rolls.
        Rectangle { id: dark; anchors.fill: parent; color: Look.ink; opacity: 0; visible: opacity > 0 }
    }
    ButtonArea {
        id: canvas
        objectName: "_btnCanvas"
        anchors { fill: parent; margins: -40 }  // keeps the frame that marks the focused item off the screen
        preferred: true

        ModelPicture {
            id: box
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: stage.ground + 20 }
            width: 1100
            height: parent.height - anchors.bottomMargin - 40
            heightInCells: height / 235
            transformOrigin: Item.Bottom
            asset: ["CommonBox", "RareBox", "EpicBox", "LegendaryBox"][stage.rarity - 1]
            onFinished: stage.Game.call("Finished")
        }
        Confetti { id: confetti; anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: stage.ground + 280 } }

        Item {  // the reward that has just come out of the box
            id: reward
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 300 }
            width: 400
            height: 400
            visible: false
            Rectangle {
                anchors.fill: parent
                radius: 200
                color: Look.rarities[stage.rewardRarity - 1]
                border { color: Look.panel; width: 12 }
            }
            ContentSlotUI {
                objectName: "_rewardSingleSlot"
                anchors.centerIn: parent
                width: 250
                height: 250
                DeckItemInfoUI { objectName: "_deckInfoUI"; anchors.centerIn: parent; scale: parent.height / 224 }
            }
        }
        Item {
            id: summary
            anchors { centerIn: parent; verticalCenterOffset: 20 }
            width: Math.min(parent.width - 200, stage.rewards * (230 + slots.contentSpace) - slots.contentSpace)
            height: 310
            visible: false
            ScrollArea {
                id: slots
                objectName: "_scroll"
                property real contentSpace: 16
                horizontal: true
                vertical: false
                anchors.fill: parent
            }
        }
        Column {
            id: words
            anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 84 }
            BigLabel { id: name; objectName: "_txtCurrentItemName"; anchors.horizontalCenter: parent.horizontalCenter; size: 110 }
            Label {
                objectName: "_txtCurrentItemType"
                anchors.horizontalCenter: parent.horizontalCenter
                color: Look.textOnColor
                font { pixelSize: 38; weight: Look.heavy }
            }
        }
        Column {
            id: foot
            anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 40 + Look.margin }
            spacing: 20
            // One star for each roll. The stars of rolls that have raised the box's tier shine.
            Row {
                id: stars
                property var successfulRolls: []  // indices of the rolls that have raised the tier
                anchors.horizontalCenter: parent.horizontalCenter
                spacing: 16
                Repeater {
                    model: stage.rolls
                    Picture {
                        required property int index
                        readonly property bool isOver: index < stage.rolls - stage.rollsLeft
                        readonly property bool shines: stars.successfulRolls.includes(index)
                        width: 64
                        height: 64
                        source: Qt.resolvedUrl(shines ? "star.svg" : "star_empty.svg")
                        opacity: isOver && !shines ? 0.35 : 1
                        scale: shines ? 1.25 : 1
                        Behavior on scale { NumberAnimation { duration: 400; easing.type: Easing.OutElastic } }
                    }
                }
            }
            Block {
                anchors.horizontalCenter: parent.horizontalCenter
                width: Math.max(320, word.implicitWidth + 2 * Look.margin)
                height: 110
                color: Look.primary
                pressed: canvas.pressed
                Label { id: word; objectName: "_txtNext"; anchors.centerIn: parent; color: Look.textOnColor; font { pixelSize: 44; weight: Look.heavy } }
            }
        }
    }
    PushButton {
        objectName: "_btnClose"
        anchors { right: parent.right; top: parent.top; margins: Look.margin }
        text: Words.intro_skip
    }
    // The flash fades independently of the sequences, since a click can cut those short.
    Rectangle {
        id: flash
        anchors.fill: parent
        color: "white"
        opacity: 0
        visible: opacity > 0
        NumberAnimation { id: fade; target: flash; property: "opacity"; to: 0; duration: 300; easing.type: Easing.OutQuad }
        function burst(brightness) {
            fade.from = brightness
            fade.restart()
        }
    }

    // --------------------------------------------------------------- sequences that the C++ class plays

    SequentialAnimation {
        objectName: "BoxAppear"
        ScriptAction {
            script: {
                room.opacity = foot.opacity = words.opacity = box.scale = 1
                dark.opacity = 0
                reward.visible = summary.visible = false
                stars.successfulRolls = []
                stars.visible = stage.rolls > 0
                box.loops = false
                box.play("BoxAppear", 0.75)
            }
        }
    }
    SequentialAnimation {
        objectName: "BoxIdle"
        ScriptAction { script: { box.loops = true; box.play("BoxIdle", 1.5) } }
    }
    SequentialAnimation {
        objectName: "BoxRoll"
        ScriptAction { script: { box.loops = false; box.play("BoxRoll", 0.6) } }
        NumberAnimation { target: dark; property: "opacity"; to: 0.55; duration: 520 }
    }
    SequentialAnimation {
        objectName: "BoxClimb"
        ScriptAction {
            script: {
                stars.successfulRolls = stars.successfulRolls.concat([stage.rolls - stage.rollsLeft - 1])
                dark.opacity = 0
                box.play("BoxClimb", 0.7)
                confetti.burst()
                flash.burst(0.9)
            }
        }
        NumberAnimation { target: name; property: "scale"; from: 2.2; to: 1; duration: 420; easing.type: Easing.OutBack }
    }
    SequentialAnimation {
        objectName: "BoxStay"
        ScriptAction { script: box.play("BoxStay", 0.45) }
        NumberAnimation { target: dark; property: "opacity"; to: 0; duration: 200 }
    }
    SequentialAnimation {
        objectName: "BoxOpen"
        ScriptAction { script: { stars.visible = false; dark.opacity = 0; box.loops = false; box.play("BoxOpen", 0.5) } }
        PauseAnimation { duration: 180 }
        ScriptAction { script: { confetti.burst(); flash.burst(0.7) } }
    }
    SequentialAnimation {
        objectName: "ShowReward"
        ScriptAction { script: { reward.visible = true; box.play("BoxGive", 0.35) } }
        ParallelAnimation {
            NumberAnimation { target: box; property: "scale"; to: 0.42; duration: 200; easing.type: Easing.OutCubic }
            NumberAnimation { target: reward; property: "scale"; from: 0.1; to: 1; duration: 340; easing.type: Easing.OutBack }
            NumberAnimation { target: reward; property: "anchors.topMargin"; from: 620; to: 300; duration: 300; easing.type: Easing.OutCubic }
            NumberAnimation { target: name; property: "scale"; from: 0.6; to: 1; duration: 300; easing.type: Easing.OutBack }
        }
    }
    SequentialAnimation {
        objectName: "BoxDisappear"
        ScriptAction { script: { reward.visible = false; box.play("BoxDisappear", 0.25) } }
    }
    SequentialAnimation {
        objectName: "ShowAllRewards"
        ScriptAction {
            script: {
                room.opacity = foot.opacity = words.opacity = 1
                dark.opacity = 0
                stars.visible = reward.visible = false
                summary.visible = true
                name.scale = 1
                box.loops = false
                if (stage.boxes > 0) box.play("BoxDisappear", 0.25)
                confetti.burst()
            }
        }
        NumberAnimation { target: summary; property: "scale"; from: 0.5; to: 1; duration: 320; easing.type: Easing.OutBack }
    }
    // Fades out, so that the player sees the rewards fly to their places in the lobby.
    SequentialAnimation {
        objectName: "UIClose"
        ParallelAnimation {
            NumberAnimation { targets: [room, foot, words, summary]; property: "opacity"; to: 0; duration: 260 }
            PauseAnimation { duration: 1050 }
        }
        ScriptAction { script: { summary.visible = false; summary.opacity = 1; stage.Game.call("Finished") } }
    }
}
