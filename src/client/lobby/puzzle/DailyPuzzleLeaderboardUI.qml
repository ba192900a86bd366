import QtQuick
import Orvanta

Column {
    id: board
    width: 860
    spacing: 8

    Label {
        objectName: "_noRuns"
        width: parent.width
        height: 600
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
        text: Words.world_no_records
        color: Look.textFaint
        font { pixelSize: 44; weight: Look.heavy }
    }
    Repeater {
        model: 8
        LeaderboardSlotUI { objectName: "_slots"; width: board.width }
    }
    Item { width: 1; height: 6 }
    LeaderboardSlotUI { objectName: "_ownSlot"; width: board.width }
}
