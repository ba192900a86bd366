import QtQuick
import Orvanta

// How hard a map is.
Mark {
    property int difficulty: 0
    color: ["#808080", "#bbe316", "#ecb91b", "#f6005f"][difficulty]
    textColor: difficulty === 1 || difficulty === 2 ? Look.text : Look.textOnColor
}
