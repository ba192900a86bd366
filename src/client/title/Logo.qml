import QtQuick
import Orvanta

// The game's name, each letter in the colour of a runner.
Row {
    id: logo
    property int size: 210
    readonly property var colors: [Look.dozavi, Look.zivor, Look.reru, Look.dudad, Look.doze, Look.veze, Look.zuziru]

    spacing: -size / 16
    Repeater {
        model: logo.colors.length
        Item {
            required property int index
            width: letter.width
            height: letter.height
            BigLabel {
                id: letter
                y: parent.index % 2 * logo.size / 14
                text: "ORVANTA"[parent.index]
                color: logo.colors[parent.index]
                size: logo.size
                rotation: parent.index % 2 ? 5 : -5
            }
        }
    }
}
