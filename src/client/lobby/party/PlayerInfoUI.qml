import QtQuick
import Orvanta

Item {
    id: info
    property real maximumWidth: 300  // set by GroupPlayersInfoUI, so that neighbours don't overlap
    property point pivot: Qt.point(0.5, 0)  // the point that lies above the runner's head
    width: plate.width
    height: 116

    Row {
        anchors { horizontalCenter: parent.horizontalCenter; bottom: plate.top; bottomMargin: 4 }
        Label {
            objectName: "_layerPlayingYet"
            text: Words.party_still_racing
            color: Look.textOnColor
            style: Text.Outline
            styleColor: Look.ink
            font { pixelSize: Look.small; weight: Look.heavy }
        }
    }
    Rectangle {
        id: plate
        anchors.bottom: parent.bottom
        width: names.width + 32
        height: 64
        radius: height / 2
        color: Qt.alpha(Look.ink, 0.62)
        Row {
            id: names
            anchors.centerIn: parent
            height: parent.height
            spacing: 8
            Picture { id: host; objectName: "_layerHostSymbol"; anchors.verticalCenter: parent.verticalCenter; width: 40; height: 40; source: Qt.resolvedUrl("host.svg") }
            Label {
                objectName: "_txtPlayerName"
                readonly property real widthOfRest: 32 + (host.visible ? host.width + names.spacing : 0) + (kick.visible ? kick.width + names.spacing : 0)
                width: Math.min(implicitWidth, info.maximumWidth - widthOfRest)
                height: parent.height
                color: Look.textOnColor
                font { pixelSize: 34; weight: Look.heavy }
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 20
                elide: Text.ElideRight
            }
            ButtonArea {
                id: kick
                objectName: "_btnKick"
                anchors.verticalCenter: parent.verticalCenter
                width: 48
                height: 48
                Picture { anchors.fill: parent; source: Qt.resolvedUrl("kick.svg") }
            }
        }
    }
}
