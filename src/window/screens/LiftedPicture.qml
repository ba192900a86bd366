import QtQuick

// Shows the picture of an item above everything else, and hides the item itself. LiftedItems creates and
// moves it.
Item {
    id: lifted
    required property Item item
    readonly property int margin: 48    // room for shadows and badges beyond the item's edges

    z: 1000  // above all screens
    transformOrigin: Item.TopLeft

    ShaderEffectSource {
        x: -lifted.margin
        y: -lifted.margin
        width: lifted.item ? lifted.item.width + 2 * lifted.margin : 0
        height: lifted.item ? lifted.item.height + 2 * lifted.margin : 0
        sourceItem: lifted.item
        sourceRect: Qt.rect(x, y, width, height)
        hideSource: true
    }
}
