import QtQuick
import Orvanta

// The middle stays free, because the player's runner stands there.
ScreenFrame {
    id: lobby
    takesKeys: true

    GroupPlayersInfoUI { objectName: "_partyMembers" }
    Row {  // the player's account
        x: Look.margin
        y: Look.margin
        height: Look.touch
        spacing: Look.gap
        AccountInfoUI { objectName: "_accountInfoUI"; anchors.verticalCenter: parent.verticalCenter }
        MmrTierIcon {
            objectName: "_mmrIcon"
            width: 96
            height: 96
            ButtonArea {
                id: tier
                objectName: "_btnOpenTierUI"
                readonly property real corner: height / 2
                z: -1
                x: 10
                y: 10
                width: 240
                height: 76
                Rectangle { anchors.fill: parent; radius: height / 2; color: Look.ink; opacity: tier.pressed ? 0.85 : 0.62 }
            }
        }
        TrophyCounterUI { objectName: "_trophies"; width: 106; height: 96 }
        RoundButton { objectName: "_btnLeaderboard"; icon: Qt.resolvedUrl("icons/trophy.svg") }
    }
    Column {  // the player's runners, items, shop and pass
        anchors { left: parent.left; leftMargin: Look.margin; top: parent.top; topMargin: 170 }
        spacing: Look.gap
        Row {
            spacing: Look.gap
            LobbyButton {
                objectName: "_btnRunners"; text: Words.lobby_runners; icon: Qt.resolvedUrl("icons/runners.svg")
                NewMark { objectName: "_alarmRunners"; anchors { right: parent.right; top: parent.top; margins: -10 } }
            }
            LobbyButton { objectName: "_btnMyRoom"; text: Words.lobby_room; icon: Qt.resolvedUrl("icons/room.svg") }
        }
        LobbyButton {
            objectName: "_btnPowerUps"; text: Words.lobby_power_ups; icon: Qt.resolvedUrl("icons/power_ups.svg")
            NewMark { objectName: "_alarmPowerUps"; anchors { right: parent.right; top: parent.top; margins: -10 } }
        }
        LobbyButton {
            objectName: "_btnShop"; text: Words.lobby_shop; icon: Qt.resolvedUrl("icons/shop.svg")
            ShopAlarmUI { objectName: "_alarmShop"; anchors { right: parent.right; top: parent.top; margins: -10 } }
        }
        BattlePassInfoUI { objectName: "_battlePassInfo" }
    }
    DailyPuzzleUI {
        objectName: "_dailyPuzzle"
        anchors { left: parent.left; leftMargin: 270; bottom: parent.bottom; bottomMargin: Look.margin }
    }
    Column {  // tasks, mail and friends
        anchors { right: parent.right; rightMargin: Look.margin; top: parent.top; topMargin: 170 }
        spacing: Look.gap
        LobbyButton {
            anchors.right: parent.right
            objectName: "_btnTasks"; text: Words.lobby_tasks; icon: Qt.resolvedUrl("icons/tasks.svg")
            NewMark { objectName: "_alarmTasks"; anchors { right: parent.right; top: parent.top; margins: -10 } }
        }
        LobbyButton {
            anchors.right: parent.right
            objectName: "_btnMailBox"; text: Words.lobby_mail; icon: Qt.resolvedUrl("icons/mail.svg")
            NewMark { objectName: "_alarmMailBox"; anchors { right: parent.right; top: parent.top; margins: -10 } }
        }
        Row {
            anchors.right: parent.right
            spacing: Look.gap
            LobbyButton { objectName: "_btnSocial"; text: Words.lobby_community; icon: Qt.resolvedUrl("icons/community.svg") }
            LobbyButton {
                objectName: "_btnFriends"; text: Words.lobby_friends; icon: Qt.resolvedUrl("icons/friends.svg")
                GroupRunnerAlarmUI { objectName: "_alarmFriends"; anchors.fill: parent }
            }
        }
    }
    BoxTicketUI {
        objectName: "_boxTickets"
        anchors { right: parent.right; bottom: parent.bottom; rightMargin: Look.margin + 420 + Look.gap; bottomMargin: Look.margin + 170 + Look.gap }
    }
    Column {  // parties and modes
        anchors { right: parent.right; bottom: parent.bottom; margins: Look.margin }
        spacing: Look.gap
        Row {
            anchors.right: parent.right
            spacing: Look.gap
            PushButton { objectName: "_btnParty"; text: Words.lobby_party; width: 198 }
            PushButton { objectName: "_btnJoin"; text: Words.lobby_join; width: 198 }
        }
        Row {
            height: 170
            spacing: Look.gap
            LobbyRoomCodeUI { objectName: "_objPlay"; anchors.bottom: parent.bottom }
            LobbyButton { objectName: "_btnStoryMode"; text: Words.lobby_stages; icon: Qt.resolvedUrl("icons/stages.svg"); color: Look.secondary }
            LobbyButton { objectName: "_btnEndlessRun"; text: Words.lobby_endless_run; icon: Qt.resolvedUrl("icons/endless_run.svg"); color: Look.secondary }
            LobbyButton { objectName: "_btnLyrithWorld"; text: Words.lobby_world; icon: Qt.resolvedUrl("icons/world.svg"); color: Look.secondary }
            Row {
                spacing: 10
                ButtonArea {
                    id: play
                    objectName: "_btnPlay"
                    preferred: true
                    width: 260
                    height: 170
                    Block {
                        anchors.fill: parent
                        color: play.hovered ? Qt.lighter(Look.primary, 1.08) : Look.primary
                        pressed: play.pressed
                        depth: 14
                        radius: 32
                        Label {
                            objectName: "_textPlayButton"
                            anchors.centerIn: parent
                            width: parent.width - 40
                            height: 100
                            horizontalAlignment: Text.AlignHCenter
                            color: Look.textOnColor
                            font { pixelSize: 78; weight: Look.heavy }
                            fontSizeMode: Text.HorizontalFit
                            minimumPixelSize: 36
                        }
                    }
                }
                GameModeSelectionButton { objectName: "_mode" }
            }
        }
    }
}
