import QtQuick
import Orvanta

ClosablePopup {

    Label { objectName: "_txtMapName"; width: 740; height: 64; elide: Text.ElideRight; font { pixelSize: Look.title; weight: Look.heavy } }
    Item {
        width: 860
        height: rows.count * 78 - 8
        Column {
            spacing: 8
            Repeater {
                id: rows
                model: 10
                LeaderboardSlotUI { objectName: "_slots"; width: 860 }
            }
        }
        Label {
            objectName: "_layerNothing"
            visible: false
            anchors.fill: parent
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            lineHeight: 1.3
            text: Words.world_no_records
            color: Look.textFaint
            font.weight: Look.heavy
        }
    }
}
