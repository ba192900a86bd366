import QtQuick
import Orvanta

// A background with broad stripes, as on a start line.
Rectangle {
    anchors.fill: parent
    color: Look.secondary
    clip: true
    Repeater {
        model: 7
        Rectangle {
            required property int index
            x: -300 + index * 360
            y: -200
            width: 180
            height: 1500
            rotation: 14
            color: Qt.lighter(Look.secondary, 1.07)
        }
    }
}
