import QtQuick

// Shows an item once more, above everything, and hides it where it stands.
Item {
    id: lifted
    required property Item item
    readonly property int around: 48    // for what an item draws beyond its edges: shadows, badges

    z: 1000
    transformOrigin: Item.TopLeft

    ShaderEffectSource {
        x: -lifted.around
        y: -lifted.around
        width: lifted.item ? lifted.item.width + 2 * lifted.around : 0
        height: lifted.item ? lifted.item.height + 2 * lifted.around : 0
        sourceItem: lifted.item
        sourceRect: Qt.rect(x, y, width, height)
        hideSource: true
    }
}
