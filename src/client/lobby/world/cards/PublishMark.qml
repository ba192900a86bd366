import QtQuick
import Orvanta

Mark {
    property int status: 0
    color: ["#295ae5", "#fcb203", "#b8e101", "#f7025f", "#54ece3", "#ecd654"][status]
    textColor: status === 0 || status === 3 ? Look.textOnColor : Look.text
}
