import QtQuick
import Orvanta

Item {
    id: list
    property bool waiting: false  // whether the player is choosing which item to replace
    property string description   // describes the item whose menu is open
    implicitWidth: row.width
    implicitHeight: 270

    MenuArea { open: list.waiting; onCloseRequested: list.Game.call("Back") }
    Row {
        id: row
        spacing: Look.gap
        Repeater {
            model: 6
            DeckEquippedSlotUI { objectName: "_slotUIs"; preferred: index === 0 }
        }
    }
}
