import QtQuick
import Orvanta

RewardStage {
    id: stage
    property real rewards: 0  // how many different rewards were in all boxes
    canvas.objectName: "_btnCanvas"
    title: Words.reward_title
    buttonText: summary.visible ? "" : Words.btn_next

    ModelPicture {
        id: chest
        anchors { horizontalCenter: parent.horizontalCenter; bottom: parent.bottom; bottomMargin: 30 }
        width: 700
        height: 480
        heightInCells: height / 235
        asset: ["CommonBox", "RareBox", "EpicBox", "LegendaryBox"][stage.rarity - 1]
    }
    Column {
        id: previousReward
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 30 }
        Label { objectName: "_txtPrevRewardType"; anchors.horizontalCenter: parent.horizontalCenter; color: Look.textOnColor; font.weight: Look.heavy }
        LootBoxSlotUI { objectName: "_prevRewardSlot" }
    }
    Column {
        id: reward
        anchors { horizontalCenter: parent.horizontalCenter; top: parent.top; topMargin: 30 }
        Label { objectName: "_txtRewardType"; anchors.horizontalCenter: parent.horizontalCenter; color: Look.textOnColor; font.weight: Look.heavy }
        LootBoxSlotUI { objectName: "_rewardSlot" }
    }
    ScrollArea {
        id: summary
        objectName: "_scroll"
        property real contentSpace: 16
        anchors.centerIn: parent
        width: Math.min(stage.width - 200, stage.rewards * (230 + contentSpace) - contentSpace)
        height: 310
        horizontal: true
        vertical: false
    }
    PushButton {
        objectName: "_btnSkip"
        parent: stage
        anchors { right: parent.right; top: parent.top; margins: Look.margin }
        text: Words.intro_skip
    }
    PushButton {
        objectName: "_btnClose"
        parent: stage
        anchors { right: parent.right; top: parent.top; margins: Look.margin }
        text: Words.btn_close
    }

    // --------------------------------------------------------------- sequences that the C++ class plays

    function show(things) {
        for (const thing of [chest, previousReward, reward]) thing.visible = things.includes(thing)
    }
    SequentialAnimation {
        objectName: "chest_closed"
        ScriptAction { script: { stage.show([chest]); chest.loops = true; chest.play("BoxIdle", 1.5) } }
    }
    SequentialAnimation {
        objectName: "chest_open"
        ScriptAction { script: { stage.show([chest]); chest.loops = false; chest.play("BoxOpen", 0.5) } }
    }
    SequentialAnimation {  // a click ends this animation early
        objectName: "chest_reward"
        onStopped: reward.scale = 1
        ScriptAction { script: stage.show([chest, reward]) }
        NumberAnimation { target: reward; property: "scale"; from: 0.1; to: 1; duration: 500; easing.type: Easing.OutBack }
    }
    SequentialAnimation {
        objectName: "chest_reward_2"
        onStopped: { reward.scale = 1; previousReward.scale = 0.7; previousReward.anchors.horizontalCenterOffset = -330 }
        ScriptAction { script: { stage.show([chest, previousReward, reward]); chest.play("BoxGive", 0.35) } }
        ParallelAnimation {
            NumberAnimation { target: previousReward; property: "anchors.horizontalCenterOffset"; from: 0; to: -330; duration: 500; easing.type: Easing.OutCubic }
            NumberAnimation { target: previousReward; property: "scale"; from: 1; to: 0.7; duration: 500 }
            NumberAnimation { target: reward; property: "scale"; from: 0.1; to: 1; duration: 500; easing.type: Easing.OutBack }
        }
    }
    SequentialAnimation {
        objectName: "all_rewards"
        ScriptAction { script: stage.show([]) }
        NumberAnimation { target: summary; property: "scale"; from: 0.5; to: 1; duration: 320; easing.type: Easing.OutBack }
    }
}
