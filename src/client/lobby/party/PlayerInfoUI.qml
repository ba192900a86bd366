import QtQuick
import Orvanta

// Its place is the middle of its lower edge.
Item {
    width: plate.width
    height: 116
    transformOrigin: Item.Bottom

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
        width: names.width + 48
        height: 64
        radius: height / 2
        color: Qt.alpha(Look.ink, 0.62)
        Row {
            id: names
            anchors.centerIn: parent
            height: parent.height
            spacing: 12
            Picture { objectName: "_layerHostSymbol"; anchors.verticalCenter: parent.verticalCenter; width: 40; height: 40; source: Qt.resolvedUrl("host.svg") }
            Label { objectName: "_txtPlayerName"; height: parent.height; color: Look.textOnColor; font { pixelSize: 34; weight: Look.heavy } }
            ButtonArea {
                objectName: "_btnKick"
                anchors.verticalCenter: parent.verticalCenter
                width: 48
                height: 48
                Picture { anchors.fill: parent; source: Qt.resolvedUrl("kick.svg") }
            }
        }
    }
}
