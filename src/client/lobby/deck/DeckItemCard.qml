import QtQuick
import Orvanta

// The base of both kinds of slots on the deck screen, for equipped items and for others. A press on the card
// opens a menu below it. Children of this item are added to the menu.
Item {
    id: slot
    default property alias actions: column.data
    property alias face: face
    property alias preferred: button.preferred
    readonly property bool expanded: menu.visible
    implicitWidth: 216
    property real around: 0  // free space above and below the card
    implicitHeight: 270 + 2 * around
    z: expanded ? 10 : 0

    ButtonArea {
        id: button
        objectName: "_btnSlot"
        readonly property real corner: 26
        anchors.horizontalCenter: parent.horizontalCenter
        y: slot.around
        width: 216
        height: 270
        Item {
            id: face
            width: 216
            height: 270
            scale: button.pressed ? 0.96 : button.hovered || slot.expanded ? 1.04 : 1
            Behavior on scale { NumberAnimation { duration: Look.instant; easing.type: Easing.OutBack } }
            DeckItemInfoUI { objectName: "_itemInfoUI" }
            Label {
                objectName: "_txtItemName"
                x: 14
                y: 170
                width: parent.width - 28
                height: 40
                horizontalAlignment: Text.AlignHCenter
                font { pixelSize: 26; weight: Look.heavy }
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 18
            }
            NewMark { objectName: "_alarmUpgrade"; visible: false; anchors { right: parent.right; bottom: parent.bottom; margins: -8 } }
        }
    }
    Panel {
        id: menu
        objectName: "_layerMenu"
        visible: false
        anchors { horizontalCenter: parent.horizontalCenter; top: button.bottom; topMargin: 14 }
        width: 236
        height: column.height + 24
        MenuArea { open: menu.visible; onCloseRequested: menu.Game.call("Back") }
        Column {
            id: column
            x: 12
            y: 12
            spacing: 10
            PushButton { objectName: "_btnInfo"; text: Words.deck_info; width: 212; height: 84 }
        }
    }
}
