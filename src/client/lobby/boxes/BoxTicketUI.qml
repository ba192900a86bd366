import QtQuick
import Orvanta

Item {
    implicitWidth: Math.max(250, facts.x + facts.width + 32)
    implicitHeight: 112

    ButtonArea {
        id: button
        objectName: "_boxTicketBtn"
        readonly property real corner: height / 2
        anchors.fill: parent
        Rectangle { anchors.fill: parent; radius: height / 2; color: Look.ink; opacity: button.pressed ? 0.85 : 0.62 }
        Column {
            id: facts
            x: 104
            anchors.verticalCenter: parent.verticalCenter
            spacing: 4
            Label { text: Words.lobby_box_ticket; color: Look.textOnColor; font { pixelSize: Look.small; weight: Look.heavy } }
            Row {
                spacing: 18
                Label { objectName: "_ticketCountTxt"; color: Look.textOnColor; height: 40; font { pixelSize: 34; weight: Look.heavy } }
                Row {
                    objectName: "_refillTimeObj"
                    spacing: 8
                    height: parent.height
                    Label { height: parent.height; text: "+1"; color: Look.gold; font { pixelSize: Look.small; weight: Look.heavy } }
                    Label { objectName: "_refillTimeTxt"; height: parent.height; color: Look.textOnColor; font.pixelSize: Look.small }
                }
            }
        }
    }
    Picture {
        id: icon
        objectName: "_icon"
        x: 8
        anchors.verticalCenter: parent.verticalCenter
        width: 86
        height: 86
    }
    CurrencyAcquireEffectUI {
        objectName: "_acquireEffectUI"
        x: icon.x + icon.width / 2
        y: parent.height / 2
        source: icon.source
    }
}
