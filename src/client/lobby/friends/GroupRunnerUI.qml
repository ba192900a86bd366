import QtQuick
import Orvanta

ClosablePopup {
    closeName: "_groupClose"
    title: Words.lobby_friends

    component Count: Rectangle {
        id: count
        property string key
        anchors { right: parent.right; rightMargin: 20; verticalCenter: parent.verticalCenter }
        width: Math.max(height, number.implicitWidth + 24)
        height: 48
        radius: 24
        color: number.text === "0" ? Look.textFaint : Look.ink
        Label { id: number; objectName: "_groupCounts"; property string key: count.key; anchors.centerIn: parent; color: Look.textOnColor; font { pixelSize: Look.small; weight: Look.heavy } }
    }

    ToggleSet {
        id: tabs
        width: 1248
        height: Look.touch
        Row {
            spacing: Look.gap
            Tab { objectName: "_groupToggles"; property string key: "Normal"; group: tabs; text: Words.lobby_friends; width: 400; on: true; preferred: true; Count { key: "Normal" } }
            Tab { objectName: "_groupToggles"; property string key: "Invite"; group: tabs; text: Words.friends_invitations; width: 400; Count { key: "Invite" } }
            Tab { objectName: "_groupToggles"; property string key: "Request"; group: tabs; text: Words.friends_requests; width: 400; Count { key: "Request" } }
        }
    }
    Item {
        width: tabs.width
        height: 640

        Item {
            objectName: "_groupPages"
            property string key: "Normal"
            anchors.fill: parent
            Row {
                spacing: Look.gap
                TextField { objectName: "_groupMainInput"; width: tabs.width - 280 - Look.gap; hint: Words.friends_search_hint; maxLength: 40 }
                PushButton { objectName: "_groupMainSearch"; width: 280; text: Words.friends_search }
            }
            ScrollArea { objectName: "_groupMainScroll"; anchors { fill: parent; topMargin: Look.touch + Look.gap } }
        }
        Item {
            objectName: "_groupPages"
            property string key: "Invite"
            anchors.fill: parent
            ScrollArea { objectName: "_groupInviteScroll"; anchors.fill: parent }
        }
        Item {
            objectName: "_groupPages"
            property string key: "Request"
            anchors.fill: parent
            ScrollArea { objectName: "_groupRequestScroll"; anchors.fill: parent }
        }
        Label {
            objectName: "_groupEmpty"
            anchors.centerIn: parent
            width: 900
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            color: Look.textFaint
        }
    }
}
