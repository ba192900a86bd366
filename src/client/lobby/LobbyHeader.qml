import QtQuick
import Orvanta

// Where one is, and the way back.
Row {
    id: header
    property string closeName
    property alias title: title.text
    property alias titleName: title.objectName
    x: Look.margin
    y: Look.margin
    spacing: Look.margin
    RoundButton { objectName: header.closeName; icon: Qt.resolvedUrl("icons/back.svg") }
    Label {
        id: title
        height: Look.touch
        color: Look.textOnColor
        font { pixelSize: 64; weight: Look.heavy }
    }
}
