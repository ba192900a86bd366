import QtQuick
import Orvanta

ScreenFrame {
    id: deck
    takesKeys: true
    // In wide windows, the rest of the width is empty space beside the content.
    readonly property real contentWidth: Math.min(width - 2 * Look.margin, 1840)

    LobbyBackground { color: "#8b4dff" }
    LobbyHeader { closeName: "_btnClose"; title: Words.lobby_power_ups }
    DeckListUI {
        objectName: "_deckList"
        anchors.horizontalCenter: parent.horizontalCenter
        y: 470
        width: deck.contentWidth
        height: parent.height - y
        covered: equipped.description !== ""
    }
    Rectangle {  // darkens the list while the player chooses which equipped item to replace
        id: dim
        objectName: "_imageBlurBg"
        anchors.fill: parent
        color: Look.ink
        opacity: 0
        SequentialAnimation { objectName: "Dim"; NumberAnimation { target: dim; property: "opacity"; from: 0; to: 0.6; duration: 200 } }
        SequentialAnimation { objectName: "Clear"; NumberAnimation { target: dim; property: "opacity"; from: 0.6; to: 0; duration: 200 } }
    }
    Label {
        anchors { left: equipped.right; leftMargin: Look.margin; right: parent.right; rightMargin: Look.margin; verticalCenter: equipped.verticalCenter }
        wrapMode: Text.Wrap
        text: equipped.waiting ? Words.deck_swap : equipped.description || Words.deck_equipped
        color: Look.textOnColor
        font { pixelSize: equipped.waiting ? 52 : 36; weight: Look.heavy }
    }
    DeckEquippedListUI {
        id: equipped
        objectName: "_equippedList"
        x: (parent.width - deck.contentWidth) / 2
        y: 170
    }
}
