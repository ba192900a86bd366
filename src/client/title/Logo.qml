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
        BigLabel {
            required property int index
            text: "ORVANTA"[index]
            color: logo.colors[index]
            size: logo.size
            rotation: index % 2 ? 5 : -5
            topPadding: index % 2 ? logo.size / 14 : 0
        }
    }
}
