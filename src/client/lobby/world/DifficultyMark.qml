import QtQuick
import Orvanta

// How hard a map is; nothing if nobody has said it yet.
Item {
    id: mark
    property int difficulty: 0
    property alias text: label.text
    width: label.implicitWidth + 36
    height: 44
    opacity: difficulty > 0 ? 1 : 0
    Rectangle { anchors.fill: parent; radius: height / 2; color: [Look.edge, Look.good, Look.zivor, Look.bad][mark.difficulty] }
    Label { id: label; anchors.centerIn: parent; color: mark.difficulty === 2 ? Look.text : Look.textOnColor; font { pixelSize: Look.small; weight: Look.heavy } }
}
