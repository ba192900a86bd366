import QtQuick
import Orvanta

// The result is arranged around the podium, which stays visible.
ScreenFrame {
    id: screen
    property bool hasRewards: true  // false for races without rewards, such as those among friends
    takesKeys: true
    keysPause: Look.readingTime

    // A number of the account before the race, and what the race has added.
    component Total: Item {
        id: line
        property string title
        property string total  // the object names of the two labels
        property string gain
        width: parent.width
        height: 36
        Label { text: line.title; color: Look.textOnColor; font.pixelSize: 30 }
        Label { objectName: line.total; anchors { right: parent.right; rightMargin: 130 } color: Look.textOnColor; font { pixelSize: 30; weight: Look.heavy } }
        Label { objectName: line.gain; x: parent.width - 118; font { pixelSize: 30; weight: Look.heavy } }
    }

    Panel {
        id: portrait
        x: Look.margin
        y: Look.margin
        width: 156
        height: 184
        Picture { objectName: "_heroPictureImg"; anchors { fill: parent; margins: 8 } fillMode: Image.PreserveAspectCrop }
        MmrTierIcon { objectName: "_mmrTierIcon"; anchors { right: parent.right; bottom: parent.bottom; margins: -20 } width: 84; height: 84 }
    }
    Row {
        id: rank
        anchors { left: portrait.right; leftMargin: Look.margin; verticalCenter: portrait.verticalCenter }
        spacing: 10
        scale: !screen.shown ? 2 : progress.visible ? 0.6 : 1  // leaves room for the dead zone's clock
        transformOrigin: Item.Left
        Behavior on scale { NumberAnimation { duration: 2 * Look.screen; easing.type: Easing.OutBack } }
        BigLabel { id: number; objectName: "_rankTxt"; size: 220; color: Look.gold }
        Column {
            anchors { bottom: parent.bottom; bottomMargin: 36 }
            BigLabel { objectName: "_rankSuffix"; size: 72; color: Look.gold }
            BigLabel { objectName: "_textTotalPlayer"; size: 72 }
        }
    }
    Rectangle {
        id: table
        visible: screen.hasRewards || progress.visible
        // The runners on this side of the podium stand lower.
        anchors { right: parent.right; rightMargin: Look.margin; top: lobby.bottom; topMargin: Look.gap }
        width: totals.width + 40
        height: totals.height + 20
        radius: Look.radius
        color: Qt.alpha(Look.ink, 0.85)
        Column {
            id: totals
            // With rewards, "Ranked in 2 races" and "Match in progress..." fit side by side.
            width: screen.hasRewards ? 560 : progress.implicitWidth
            anchors.centerIn: parent
            Item {
                width: parent.width
                height: 36
                Label { objectName: "_mmrText"; color: Look.gold; font { pixelSize: 30; weight: Look.heavy } }
                Label { id: progress; objectName: "_inProgress"; anchors.right: parent.right; text: Words.race_in_progress; color: Look.gold; font.pixelSize: 30 }
            }
            Column {
                visible: screen.hasRewards
                width: parent.width
                Total {
                    objectName: "_trophies"
                    title: Words.race_trophies; total: "_currentMmrTxt"; gain: "_acquiredMmrTxt"
                }
                Total { title: Words.content_gold_name; total: "_currentGoldTxt"; gain: "_acquiredGoldTxt" }
                Total { title: Words.content_exp_name; total: "_currentExpTxt"; gain: "_acquiredExpTxt" }
                Total { title: Words.race_mastery; total: "_currentMasteryTxt"; gain: "_acquiredMasteryTxt" }
                Total { title: Words.content_pass_point_name; total: "_currentPassPointTxt"; gain: "_acquiredPassPointsTxt" }
            }
        }
    }
    PushButton {
        id: lobby
        objectName: "_btnLobby"
        // Leaves room for the menu button, which is visible while others still race.
        anchors { right: parent.right; rightMargin: 180; top: parent.top; topMargin: Look.margin }
        height: 130
        property bool opensBox: false
        text: opensBox ? Words.race_result_ui_button_open_loot_box : Words.ingame_setting_returntolobby
        color: Look.primary
    }
    MapVoteUI { objectName: "_mapVoteUI"; anchors { right: table.left; rightMargin: Look.gap; top: table.top } }
}
