import QtQuick
import Orvanta

// Beside the winners, who stay in sight.
ScreenFrame {
    id: screen

    component Gain: Row {
        property string title
        property alias amount: number.objectName
        spacing: Look.gap
        visible: number.text !== ""
        BigLabel { text: parent.title; size: Look.body }
        BigLabel { id: number; size: Look.body }
    }

    Row {
        id: rank
        anchors { left: parent.left; top: parent.top; leftMargin: 2 * Look.margin; topMargin: Look.margin }
        spacing: 10
        scale: screen.shown ? 1 : 2
        transformOrigin: Item.Left
        Behavior on scale { NumberAnimation { duration: 2 * Look.screen; easing.type: Easing.OutBack } }
        BigLabel { id: number; objectName: "_rankTxt"; size: 220; color: Look.gold }
        Column {
            anchors { bottom: parent.bottom; bottomMargin: 36 }
            BigLabel { objectName: "_rankSuffix"; size: 72; color: Look.gold }
            BigLabel { objectName: "_textTotalPlayer"; size: 72 }
        }
    }
    Column {
        anchors { left: rank.left; top: rank.bottom }
        spacing: Look.gap / 2
        BigLabel { objectName: "_inProgress"; text: Words.race_in_progress; size: Look.body }
        Gain { title: Words.content_exp_name; amount: "_acquiredExpTxt" }
        Gain { title: Words.race_mastery; amount: "_acquiredMasteryTxt" }
        Gain { title: Words.content_gold_name; amount: "_acquiredGoldTxt" }
        Gain { title: Words.content_pass_point_name; amount: "_acquiredPassPointsTxt" }
        Gain { title: Words.race_trophies; amount: "_acquiredMmrTxt" }
    }
    PushButton {
        objectName: "_btnLobby"
        anchors { right: parent.right; top: parent.top; margins: 2 * Look.margin }
        height: 130
        text: Words.ingame_setting_returntolobby
        color: Look.primary
    }
}
