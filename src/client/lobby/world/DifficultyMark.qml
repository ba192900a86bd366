import QtQuick
import Orvanta

// How hard a map is; nothing if nobody has said it yet.
Mark {
    property int difficulty: 0
    opacity: difficulty > 0 ? 1 : 0
    color: [Look.edge, Look.good, Look.zivor, Look.bad][difficulty]
    textColor: difficulty === 2 ? Look.text : Look.textOnColor
}
