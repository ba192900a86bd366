import QtQuick
import Orvanta

Item {
    id: row
    property real rank: -1  // below 1 if the player has no rank
    property bool own: false
    readonly property bool hasMedal: rank >= 1 && rank <= 3
    implicitWidth: 1000
    implicitHeight: 96

    ButtonArea {
        id: button
        objectName: "_btnSlot"
        anchors.fill: parent
        Rectangle {
            anchors.fill: parent
            radius: Look.radius
            color: row.own ? Look.gold : Look.field
            opacity: button.pressed ? 0.7 : 1
        }
        Rectangle {  // medals for the first three ranks
            x: 16
            anchors.verticalCenter: parent.verticalCenter
            width: 68
            height: 68
            radius: 34
            visible: row.hasMedal
            color: Look.tiers[row.hasMedal ? 3 - row.rank : 0]  // gold, silver or bronze
        }
        Label {
            objectName: "_rank"
            x: 10
            width: 80
            height: parent.height
            horizontalAlignment: Text.AlignHCenter
            color: row.hasMedal ? Look.textOnColor : Look.text
            style: row.hasMedal ? Text.Outline : Text.Normal
            styleColor: Look.ink
            font { pixelSize: 38; weight: Look.heavy }
        }
        Picture { objectName: "_portrait"; x: 104; anchors.verticalCenter: parent.verticalCenter; width: 84; height: 84 }
        Label {
            objectName: "_nickName"
            x: 208
            width: parent.width - 208 - 240
            height: parent.height
            elide: Text.ElideRight
            font.weight: Look.heavy
        }
        MmrTierIcon {
            objectName: "_mmrTierIcon"
            anchors { right: parent.right; rightMargin: 160; verticalCenter: parent.verticalCenter }
            width: 68
            height: 68
        }
        Label {
            objectName: "_mmr"
            anchors { right: parent.right; rightMargin: 24 }
            width: 120
            height: parent.height
            horizontalAlignment: Text.AlignRight
            font { pixelSize: 38; weight: Look.heavy }
        }
    }
}
