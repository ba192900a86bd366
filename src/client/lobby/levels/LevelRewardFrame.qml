import QtQuick
import Orvanta

// The frame of screens with a track of levels. Has details of a level, and a button that claims all rewards.
ScreenFrame {
    id: frame
    property string title
    property alias color: back.color
    property alias track: track
    default property alias content: middle.data
    takesKeys: true

    LobbyBackground { id: back; Behavior on color { ColorAnimation { duration: 400 } } }
    LobbyHeader { id: header; closeName: "_btnClose"; title: frame.title }
    Row {  // the player's level and experience
        anchors { left: header.right; leftMargin: Look.margin; verticalCenter: header.verticalCenter }
        spacing: 18
        LevelBadge { width: 96; height: 96; LevelNumber { objectName: "_textUserLevel" } }
        Label {
            objectName: "_textCurrentExp"
            height: 96
            color: Look.textOnColor
            font { pixelSize: 42; weight: Look.heavy }
        }
    }
    Item { id: middle; anchors.fill: parent }
    LevelTrack {
        id: track
        objectName: "_scroll"
        x: Look.margin
        y: 268
        width: frame.width - x - Look.margin
    }
    RoundButton {  // scrolls back to the player's own level
        objectName: "_btnShortcutLeft"
        x: track.x - 20
        y: track.y + 160
        icon: Qt.resolvedUrl("level.svg")
    }
    RoundButton {
        objectName: "_btnShortcutRight"
        x: frame.width - width - 20
        y: track.y + 160
        icon: Qt.resolvedUrl("level.svg")
    }
    Rectangle {
        x: Look.margin
        anchors { bottom: parent.bottom; bottomMargin: Look.margin }
        width: all.x - x - Look.gap
        height: 150
        radius: Look.radius
        color: "#382b2342"
        Label {
            objectName: "_textRewardName"
            x: Look.margin
            y: 18
            width: parent.width - 2 * x
            height: 60
            elide: Text.ElideRight
            color: Look.textOnColor
            font { pixelSize: 44; weight: Look.heavy }
        }
        Label {
            objectName: "_textRewardInfo"
            x: Look.margin
            y: 82
            height: 48
            color: Look.textOnColor
        }
    }
    PushButton {
        id: all
        objectName: "_btnGetRewardAll"
        anchors { right: parent.right; bottom: parent.bottom; margins: Look.margin }
        width: 420
        height: 150
        color: Look.primary
        text: Words.level_reward_all
        Glow { objectName: "_getRewardEffect"; z: -1; shown: all.interactable }
    }
}
