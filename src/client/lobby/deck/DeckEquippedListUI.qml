import QtQuick
import Orvanta

Item {
    id: list
    property bool waiting: false  // one of them has to make way
    property string description   // of the one that the player looks at
    implicitWidth: row.width
    implicitHeight: 270

    MenuArea { open: list.waiting; onBack: list.Game.call("Back") }
    Row {
        id: row
        spacing: Look.gap
        Repeater {
            model: 6
            DeckEquippedSlotUI { objectName: "_slotUIs"; preferred: index === 0 }
        }
    }
}
