import QtQuick
import Orvanta

ClosablePopup {
    closeName: "_groupPartyClose"
    title: Words.lobby_party

    Item {
        width: 960
        height: 600
        ScrollArea { objectName: "_groupPartyScroll"; anchors.fill: parent }
        Column {
            anchors.centerIn: parent
            width: 800
            spacing: Look.gap
            Label { objectName: "_groupEmpty"; width: parent.width; horizontalAlignment: Text.AlignHCenter; wrapMode: Text.Wrap; color: Look.textFaint }
            Label { objectName: "_groupCode"; width: parent.width; horizontalAlignment: Text.AlignHCenter; font { pixelSize: 120; weight: Look.heavy } }
        }
    }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Look.gap
        PushButton { objectName: "_groupPartyNew"; text: Words.party_new; width: 380 }
        PushButton { objectName: "_groupPartyLeave"; text: Words.party_leave; width: 380; leadsOut: true }
        PushButton { objectName: "_groupPartyAdd"; text: Words.friends_find; width: 380; color: Look.primary }
    }
}
