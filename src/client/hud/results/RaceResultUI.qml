import QtQuick
import Orvanta

// Beside the winners, who stay in sight.
ScreenFrame {
    id: screen
    takesKeys: true
    keysPause: Look.surprise

    component Gain: Item {
        id: gain
        property string title
        property string text  // empty if there is none
        property color color
        implicitWidth: line.implicitWidth
        implicitHeight: text === "" ? 0 : line.implicitHeight
        BigLabel { id: line; text: gain.text === "" ? "" : gain.title + "  " + gain.text; size: Look.body; color: gain.color }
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
        Gain { title: Words.content_exp_name; objectName: "_acquiredExpTxt" }
        Gain { title: Words.race_mastery; objectName: "_acquiredMasteryTxt" }
        Gain { title: Words.content_gold_name; objectName: "_acquiredGoldTxt" }
        Gain { title: Words.content_pass_point_name; objectName: "_acquiredPassPointsTxt" }
        Gain { title: Words.race_trophies; objectName: "_acquiredMmrTxt" }
    }
    PushButton {
        objectName: "_btnLobby"
        anchors { right: parent.right; top: parent.top; margins: 2 * Look.margin }
        height: 130
        text: Words.ingame_setting_returntolobby
        color: Look.primary
    }
    MapVoteUI { objectName: "_mapVoteUI"; anchors { right: parent.right; top: parent.top; rightMargin: 2 * Look.margin; topMargin: 240 } }
}
