import QtQuick
import Orvanta

Column {
    id: board
    width: 860
    spacing: 8

    Repeater {
        model: 8
        LeaderboardSlotUI { objectName: "_slots"; width: board.width }
    }
    Item { width: 1; height: 6 }
    LeaderboardSlotUI { objectName: "_ownSlot"; width: board.width }
}
