import QtQuick
import Orvanta

// A label for a map's difficulty, with a colour for each one.
Mark {
    property int difficulty: 0
    color: ["#808080", "#bbe316", "#ecb91b", "#f6005f"][difficulty]
    textColor: difficulty === 1 || difficulty === 2 ? Look.text : Look.textOnColor
}
