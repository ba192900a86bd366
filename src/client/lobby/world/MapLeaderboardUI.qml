import QtQuick
import Orvanta

Item {
    id: board
    property int rows: 10
    width: 860
    height: rows * 78 - 8

    Column {
        spacing: 8
        Repeater {
            model: board.rows
            LeaderboardSlotUI { objectName: "_slots"; width: board.width }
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
